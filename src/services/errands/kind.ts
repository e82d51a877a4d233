// A kind of errand: something that the driver asks of the platform, and that must have its effect once.

/** `G` is what the driver gives, as JSON; `A` is the platform's answer; `K` is what was there before. */
export interface Kind<G = any, A = any, K = any> {
  /** Its subject's file and its own name there, by which the phone finds it again after a restart. */
  readonly name: `${string}.${string}`;
  /** What it is done to: one errand at a time there. Without it there is only one of its kind. */
  to?(given: Partial<G>): string | number | undefined;
  /** What has to be known, or noted, before it is sent: where the driver stands, or what was there before. */
  prepare?(given: G): Promise<K>;
  /** Also before another try: the driver may have driven on. What was there before must stay as it was before the first. */
  preparesAgain?: true;
  /** Its first call to the back end is the one that counts once. */
  call(given: G, known: K): Promise<A>;
  /** What the platform has of it: its answer, or only whether it is done. Left out where no call can tell. */
  find?(given: G, known: K): Promise<A | boolean>;
  /** What the app knows once it is done, whoever has asked for it: perhaps a former run of the app. */
  taken?(given: G): unknown;
  /** Names it in a few words, for a driver who is elsewhere by now. */
  thing(given: G): string;
  /** Nobody waits for it: whoever has left its page hears no more of it. */
  isMinor?(given: G): boolean;
  /** Twice does no harm, and what was sent last counts: the driver may send it again at once, also in other words. */
  mayRepeat?: true;
  /** Which one it is of several that follow each other there: the next is offered once the platform shows the last, and sent. */
  step?(given: G): string;
  /** The phone keeps nothing of it: it holds a password, or a file. */
  isSecret?: true;
}

export const kind = <G = void, A = void, K = undefined>(row: Kind<G, A, K>): Kind<G, A, K> => row;
