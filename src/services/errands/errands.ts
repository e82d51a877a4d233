// What the driver asks of the platform has its effect once, whatever happens to line, page and phone, and they hear how it
// ended. A lost reply is a doubt, not a failure: the platform is asked, and until it answers, for an hour at the most, nothing that
// could do harm twice is sent again without the driver's word.
import { makeAutoObservable, observable, reaction } from 'mobx';
import { forErrand, HttpFailure, KNOWN, mayHaveArrived, passesOnOnce } from '../../data/http';
import { change, read } from '../../data/store/keys';
import type { Errand } from '../../data/store/keys';
import { newId } from '../../lib/new-id';
import { clock } from '../../phone/clock';
import { connectivity } from '../../phone/connectivity';
import { session } from '../session';
import type { Kind } from './kind';
import { findKind } from './tables';

/** How an errand has ended. "unknown": nobody knows; "missing": the platform does not have it. Both may still turn out well. */
type How =
  | { how: 'done'; answer?: unknown }
  | { how: 'refused'; error: unknown }
  | { how: 'unknown' | 'missing'; error?: unknown };
export type End = How & { kind: Kind; given: any };

/** Where no call tells, the driver has looked for themselves by then. In ms, as the next one. */
const LONGEST = 3_600_000;
const AGAIN = 15_000;
/** A reply that has not come by then may never do. */
const PATIENCE = 8000;
/** What may be sent again in any case waits no longer for word of the last sending. */
const SOON = 2000;
const DAY = 86_400_000;

export const keyOf = <G>(kind: Kind<G>, given: Partial<G>) => `${kind.name} ${kind.to?.(given) ?? ''}`;

/** In ms, also where the phone's clock was ahead then. */
const ageOf = ({ since }: Errand) => Math.abs(clock.now() - since);

/** Whether sending it again brings the reply to the first sending. */
const canJoin = (errand: Errand) => !errand.isAnswered && passesOnOnce() && ageOf(errand) < KNOWN;
/** A server that has begun since must not take it for the first sending; its driver is told of this one, too. */
const again = (errand: Errand): Errand => ({ ...errand, after: errand.id, isTold: false });

/** What may be repeated in any case is only to be sent again; else it takes the platform's word to say that it is not done. */
const unseen = ({ find, mayRepeat }: Kind) => (find || mayRepeat ? 'missing' : 'unknown');

export const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/** Keeps the errands for the next start of the app. */
const keep = (next: (errands: Errand[]) => Errand[]) =>
  change('errands', (errands = []) => next(errands)).catch((error: unknown) =>
    console.warn(`An errand would not outlive the app. ${String(error)}`),
  );
/** Without the one in whose place it is sent, too. */
const others = (errands: Errand[], { id, after }: Errand) => errands.filter(one => one.id !== id && one.id !== after);
const save = async (errand: Errand, { isSecret }: Kind) =>
  isSecret || keep(errands => [...others(errands, errand), errand]);
/** What it leaves in doubt takes its place in one step: of two, the second could come first, or never. */
const forget = (errand: Errand, left?: Errand) =>
  void keep(errands => [...others(errands, errand), ...(left ? [left] : [])]);

/** Its driver has not come back to this phone: their words go soon, and later what tells them that money may be on its way. */
const isLeft = (errand: Errand) => ageOf(errand) > (errand.kind.startsWith('wallet.') ? 30 : 1) * DAY;

/** To ask about one of which no call can tell is to send it again. */
const canLook = (errand: Errand, { find }: Kind, given: unknown) =>
  find !== undefined || (canJoin(errand) && isSame(errand.given, given));

/** What an errand leaves in doubt when it has ended. Whoever has sent the same once more has answered for the first. */
const leftBy = ({ given, left }: Errand, { how }: How): Errand | undefined =>
  how === 'done' && left && isSame(left.given, given) ? left.left : left;

/** Of several in doubt the one that asked for the same, or else the last. */
function among(last: Errand | undefined, given: unknown): Errand | undefined {
  let same = last;
  while (same && !isSame(same.given, given)) same = same.left;
  return same ?? last;
}

/** The server keeps it for this id, unless it was asked too often. */
const isAnswer = (error: unknown) => error instanceof HttpFailure && error.status !== undefined && error.status !== 429;
const send = (errand: Errand, kind: Kind) => forErrand(errand, () => kind.call(errand.given, errand.known));

/** Asks the platform what has become of an errand; no answer when it does not have it. */
async function look(errand: Errand, kind: Kind, signal: AbortSignal): Promise<How | undefined> {
  try {
    // It would go out in the name of whoever has signed in meanwhile.
    signal.throwIfAborted();
    if (!kind.find) return canJoin(errand) ? { how: 'done', answer: await send(again(errand), kind) } : undefined;
    const answer = await forErrand({ after: errand.id }, () => kind.find!(errand.given, errand.known));
    // A part of the answer may be about them.
    signal.throwIfAborted();
    if (answer === false) return undefined;
    return { how: 'done', answer: answer === true ? undefined : answer };
  } catch (error) {
    if (!kind.find) errand.isAnswered = isAnswer(error);
    return { how: kind.find || mayHaveArrived(error, true) ? 'unknown' : 'refused', error };
  }
}

/** Sends an errand; `shown` settles when something else than the reply tells that it is done. */
async function carryOut(errand: Errand, kind: Kind, shown: Promise<void>, signal: AbortSignal): Promise<How> {
  const { id, after } = errand;
  const isAgain = id === after;
  try {
    signal.throwIfAborted();
    if (!isAgain || kind.preparesAgain) errand.known = await forErrand({ after }, () => kind.prepare?.(errand.given));
    await save(errand, kind);
    // It would go out in the name of whoever has signed in meanwhile.
    signal.throwIfAborted();
  } catch (error) {
    // The first sending may still arrive.
    return { how: isAgain ? 'missing' : 'refused', error };
  }
  let stop = () => {};
  // The reply may hang on a line that has died, where a question takes a new one.
  const found = new Promise<How>(settle => {
    const ask = async () => {
      const end = kind.find && (await look(errand, kind, signal));
      if (end?.how === 'done') settle(end);
    };
    stop = clock.after(PATIENCE, ask);
  });
  try {
    const reply = Promise.race([send(errand, kind), shown]);
    return await Promise.race([reply.then(answer => ({ how: 'done', answer }) as const), found]);
  } catch (error) {
    if (!mayHaveArrived(error, isAgain)) return { how: 'refused', error };
    errand.isAnswered = isAnswer(error);
    // Whoever has waited for long hears of it first.
    if (error instanceof HttpFailure && error.isLate) return { how: 'unknown', error };
    return (await look(errand, kind, signal)) ?? { how: unseen(kind), error };
  } finally {
    stop();
  }
}

/** Under way or in doubt. */
interface Open {
  readonly errand: Errand;
  readonly kind: Kind;
  /** Settles once its end has been told; none while it is only in doubt. */
  readonly running?: Promise<void>;
  /** Ends it without a reply. */
  readonly finish?: () => void;
}

class Errands {
  /** Tells the driver how an errand has ended; `flow/errand.ts` hands it over. */
  tell: (end: End) => unknown = () => undefined;
  readonly #open = observable.map<string, Open>([], { deep: false });
  #stopClock = () => {};

  constructor() {
    makeAutoObservable(this, { tell: false }, { autoBind: true });
    session.whenEnding(() => this.#open.clear());
  }

  /** Takes up what a former run of the app, or a former session of the driver, has left in doubt. */
  start(): void {
    reaction(() => session.user?.id, this.resume, { fireImmediately: true });
    connectivity.watch(online => online && void this.lookAgain());
  }

  isUnderWay<G>(kind: Kind<G>, given: Partial<G>): boolean {
    return this.#open.get(keyOf(kind, given))?.running !== undefined;
  }
  /** What the driver has asked for there, as long as it is under way or in doubt. */
  open<G>(kind: Kind<G>, given: Partial<G>): G | undefined {
    return among(this.#open.get(keyOf(kind, given))?.errand, given)?.given;
  }
  /** The platform has answered that one with an error of its own. */
  hasFailed<G>(kind: Kind<G>, given: Partial<G>): boolean {
    return among(this.#open.get(keyOf(kind, given))?.errand, given)?.isAnswered === true;
  }
  /** Nobody knows whether the last one has arrived, and nobody can find out before the next one is sent. */
  isRisky<G>(kind: Kind<G>, given: G): boolean {
    const { errand, running } = this.#open.get(keyOf(kind, given)) ?? {};
    return errand !== undefined && !running && !kind.mayRepeat && !canLook(errand, kind, given);
  }

  /** Settles when its end has been told. What is under way there already is joined. */
  send<G>(kind: Kind<G>, given: G): Promise<void> {
    const key = keyOf(kind, given);
    const before = this.#open.get(key);
    if (before?.running) return before.running;
    let finish = () => {};
    const shown = new Promise<void>(settle => (finish = settle));
    const errand: Errand = {
      kind: kind.name,
      given,
      id: newId(),
      driver: session.user?.id,
      since: clock.now(),
      after: before?.errand.id,
      // Money may still be on its way.
      left: unseen(kind) === 'unknown' ? before?.errand : undefined,
    };
    const running = this.run(errand, kind, before?.errand, shown);
    this.put(key, { errand, kind, running, finish });
    return running;
  }
  /** What the driver sees of the platform shows that it is done: a reply may hang, or be lost. */
  finish<G>(kind: Kind<G>, given: G): void {
    const { errand, running, finish } = this.#open.get(keyOf(kind, given)) ?? {};
    if (!errand || !isSame(errand.given, given)) return;
    if (running) finish?.();
    else void this.end(errand, kind, { how: 'done' }, session.signal);
  }

  /** What the driver sees of the platform shows that one in doubt has not arrived. */
  drop<G>(kind: Kind<G>, given: Partial<G>): void {
    const key = keyOf(kind, given);
    const { errand, running } = this.#open.get(key) ?? {};
    if (!errand || running) return;
    forget(errand);
    this.put(key, undefined);
  }

  private async run(errand: Errand, kind: Kind, doubt: Errand | undefined, shown: Promise<void>): Promise<void> {
    const { signal } = session;
    // The same under the same id arrives once, also while the first sending is still on its way, and nobody can tell of it.
    const joins = doubt && canJoin(doubt) && isSame(doubt.given, errand.given);
    const silence = new Promise<How>(end => void (joins && clock.after(SOON, () => end({ how: 'unknown' }))));
    const isNext = doubt && kind.step?.(doubt.given) !== kind.step?.(errand.given);
    const canAsk = doubt && kind.find && !kind.mayRepeat && !isNext;
    const before = canAsk && (await Promise.race([look(doubt, kind, signal), silence]));
    if (before && !(joins && before.how === 'unknown')) return this.end(doubt, kind, before, signal);
    const sent = joins ? again(doubt) : errand;
    await this.end(sent, kind, await carryOut(sent, kind, shown, signal), signal);
  }
  private async end(errand: Errand, kind: Kind, end: How, signal: AbortSignal): Promise<void> {
    // Whoever has signed out meanwhile has not heard of it, and would ask for it again.
    if (signal.aborted && end.how === 'done' && !kind.mayRepeat) {
      // It was done also where the platform no longer shows it by then: a ride has ended, or a trip was called off.
      if (kind.find) void keep(errands => errands.map(one => (one.id === errand.id ? { ...one, isTold: true } : one)));
      return;
    }
    const isOver = end.how === 'done' || end.how === 'refused';
    const open = isOver ? leftBy(errand, end) : errand;
    if (isOver) forget(errand, open);
    // The next driver on this phone has errands of their own.
    if (signal.aborted) return;
    this.put(keyOf(kind, errand.given), open && { errand: open, kind });
    if (end.how === 'done') kind.taken?.(errand.given);
    if (!isOver) {
      errand.isTold = true;
      void save(errand, kind);
    }
    if (open) this.lookLater();
    await this.tell({ ...end, kind, given: errand.given });
  }
  private put(key: string, open: Open | undefined): void {
    if (open) this.#open.set(key, open);
    else this.#open.delete(key);
  }

  /** Again in a while, when a file of the app did not come. */
  private resume(): void {
    this.takeUp().catch(() => clock.after(AGAIN, this.resume));
  }
  private async takeUp(): Promise<void> {
    const { signal, user } = session;
    for (const errand of (await read('errands')) ?? []) {
      if (!user || errand.driver !== user.id) {
        if (isLeft(errand)) forget(errand);
        continue;
      }
      const kind = await findKind(errand.kind);
      if (signal.aborted) return;
      if (!kind) forget(errand);
      else if (!this.#open.has(keyOf(kind, errand.given))) this.put(keyOf(kind, errand.given), { errand, kind });
    }
    await this.lookAgain();
  }
  private lookLater(): void {
    this.#stopClock();
    this.#stopClock = clock.after(AGAIN, () => void this.lookAgain());
  }
  /** Finds out what has become of those in doubt, and tells a driver who does not know. */
  private async lookAgain(): Promise<void> {
    const { signal } = session;
    for (const [key, open] of this.#open) {
      const { errand, kind, running } = open;
      if (running) continue;
      const found = kind.find && (await look(errand, kind, signal));
      // The driver may have tried again meanwhile, and hears of that.
      if (signal.aborted || this.#open.get(key) !== open) continue;
      if (found?.how === 'done') await this.end(errand, kind, found, signal);
      // Without a network nothing else can be sent either.
      else if (connectivity.online() && ageOf(errand) > (kind.find && !found ? KNOWN : LONGEST))
        this.giveUp(key, open, found);
      else if (!kind.find && !errand.isTold) await this.end(errand, kind, { how: 'unknown' }, signal);
    }
    if ([...this.#open.values()].some(({ running }) => !running)) this.lookLater();
  }
  private giveUp(key: string, { errand, kind }: Open, end: How = { how: unseen(kind) }): void {
    this.put(key, undefined);
    forget(errand);
    if (!errand.isTold) void this.tell({ ...end, kind, given: errand.given });
  }
}

export const errands = new Errands();
