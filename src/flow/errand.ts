// Sends what a tap asks of the platform, and tells the driver how it has ended: in the page's own way while it is open, and
// where they are elsewhere in a sentence that names what they had asked for.
import { observable, when } from 'mobx';
import { repository } from '../data/repository';
import { t } from '../lib/translation';
import { errands, isSame, keyOf } from '../services/errands/errands';
import type { End } from '../services/errands/errands';
import type { Kind } from '../services/errands/kind';
import { session } from '../services/session';
import { confirm, wait } from './dialogs';
import { ErrorMessage, failureText, USUAL } from './errors';
import { messages, showMessage } from './messages';
import type { Page } from './page';

/** For how long the buttons rest at most until the page shows what was done, in ms. */
const LONGEST = 10_000;

interface Told<G, A> {
  wait?: string | false;
  /** Whether the back key may hide the wait dialog. */
  closable?: boolean;
  /** Whether the page shows that it is done: the reply may hang, and the next one waits for it. */
  shows?: () => boolean;
  /** What the app knows from now on, whichever page is there. The answer is missing where only its effect was found. */
  taken?: (answer: A | undefined, given: G) => unknown;
  /** Tells it in the page's own way. */
  succeeded?: (answer: A | undefined, given: G) => unknown;
  /** Where the page leads when its form cannot be sent any more, though it has changed since; else it stays open. */
  changed?: (given: G) => unknown;
  failed?: (error: unknown) => unknown;
}
interface Teller {
  page: Page;
  kind: Kind;
  given: any;
  /** What stood in its form. */
  typed: unknown;
  told: Told<any, any>;
  /** Brings back the wait dialog that the driver has hidden. */
  show: (words?: string | false) => void;
  hide: () => void;
}

/** The newest page that has asked for each errand. */
const tellers = new Map<string, Teller>();
const resting = observable.set<string>();
let sessions = 0;
session.whenEnding(() => {
  sessions++;
  tellers.clear();
  resting.clear();
});

/** The forms that are open, by the keys of their errands. */
const openForms = new Map<string, Form>();
interface Form {
  /** What stands in it, as JSON. */
  typed(): unknown;
  /** Takes out what has come back into it. */
  empty?(): void;
}
/** Whoever corrects the form while its errand is in doubt has not sent that yet. */
export function openForm(page: Page, key: string, form: Form): void {
  openForms.set(key, form);
  page.untilClosed(() => openForms.get(key) === form && openForms.delete(key));
}
const typedIn = (key: string) => openForms.get(key)?.typed();

/** Done, and the page still tells it, or does not show it yet: the next tap would come too early. */
export const isResting = <G>(kind: Kind<G>, given: Partial<G>): boolean => resting.has(keyOf(kind, given));
/** From a tap on. */
export const isSending = <G>(kind: Kind<G>, given: Partial<G>): boolean =>
  errands.isUnderWay(kind, given) || isResting(kind, given);
/** Whether anything that the page has asked for is on its way. */
export const isSendingFrom = (asking: Page): boolean =>
  [...tellers.values()].some(({ page, kind, given }) => page === asking && isSending(kind, given));

/**
 * What is under way there already is joined by the same, and keeps anything else waiting: its driver decides anew, unless what was
 * sent last counts. The next errand waits for what `taken` and `succeeded` promise.
 */
export async function send<G, A>(page: Page, kind: Kind<G, A>, given: G, told: Told<G, A> = {}): Promise<void> {
  const key = keyOf(kind, given);
  if (isResting(kind, given)) return;
  const { wait: text = t('Veuillez patienter...'), closable = true, shows } = told;
  const cover = (words = text) => (words === false ? () => {} : wait(page, words, closable));
  const before = tellers.get(key);
  if (before && errands.isUnderWay(kind, given)) {
    const isOther = !isSame(before.given, given);
    // Whoever has typed another amount meanwhile reads which one they wait for.
    const words = isOther && text ? t('{thing} : {reason}', { thing: kind.thing(before.given), reason: text }) : text;
    if (before.page === page) return before.show(words);
    if (isOther) {
      const current = sessions;
      await errands.send(kind, given).finally(cover(words));
      if (!kind.mayRepeat) return;
      await when(() => !isResting(kind, given));
      // It would go out in the name of whoever signs in next.
      if (current !== sessions) return;
    }
  }
  if (errands.isRisky(kind, given) && !(await isWanted(page, kind, given, errands.open(kind, given)))) return;
  messages.clearError();
  const teller: Teller = {
    page,
    kind,
    given,
    typed: typedIn(key),
    told,
    show(words) {
      teller.hide();
      teller.hide = cover(words);
    },
    hide: () => {},
  };
  tellers.set(key, teller);
  teller.show();
  if (shows) when(shows, () => errands.finish(kind, given), { signal: page.signal });
  await errands.send(kind, given);
}

/** Nobody knows whether the last one has arrived, which may have been for another amount. */
function isWanted(page: Page, kind: Kind, given: any, last: any): Promise<true | undefined> {
  const [thing, title] = [kind.thing(given), kind.thing(last)];
  const message = errands.hasFailed(kind, last)
    ? t("La plateforme a eu une panne la dernière fois : c'est peut-être déjà fait. Recommencer quand même ?")
    : t("La plateforme n'a pas répondu la dernière fois : c'est peut-être déjà fait. Recommencer quand même ?");
  const next = thing === title ? '' : ` ${t('« Oui » envoie : {thing}.', { thing })}`;
  return confirm(page, { title, message: message + next });
}

/** For a driver who is elsewhere by now. */
function sentenceOf({ kind, given, ...end }: End): string {
  const thing = kind.thing(given);
  if (end.how === 'done') return t("{thing} : c'est fait.", { thing });
  if (end.how === 'unknown') return t("{thing} : c'est peut-être déjà fait. Vérifiez avant de recommencer.", { thing });
  const otherwise = t("ce n'est pas fait. Veuillez recommencer.");
  // As the form of a new driver's vehicle says it while it is open.
  const explained = [...USUAL.explained, 422];
  return t('{thing} : {reason}', { thing, reason: failureText(end.error, { explained, otherwise }) });
}

async function tell(end: End): Promise<void> {
  const { kind, given } = end;
  const key = keyOf(kind, given);
  const teller = tellers.get(key);
  const { page, told, hide } = teller ?? {};
  hide?.();
  const isDone = end.how === 'done';
  const form = openForms.get(key);
  const isAsSent = !form || !page?.open || isSame([teller?.given, teller?.typed], [given, form.typed()]);
  // What was typed for it is of no more use on the phone.
  if (isDone) repository.saveTyped(key, {}).catch(console.warn);
  // What is in doubt may still turn out well.
  if (isDone || end.how === 'refused') tellers.delete(key);
  const taken = isDone && told?.taken?.(end.answer, given);
  // A page that was opened since has it in its form again, and would send it twice.
  if (isDone && !page?.open && !kind.mayRepeat) form?.empty?.();
  if (!told || !page?.open) {
    if (!kind.isMinor?.(given)) void showMessage(sentenceOf(end), isDone ? 'success' : 'error', 5);
  } else if (isDone && !isAsSent) {
    const thing = kind.thing(given);
    void showMessage(t("{thing} : c'est fait, mais sans vos derniers changements.", { thing }), 'warning', 6);
    void told.changed?.(given);
  } else if (isDone) {
    // Whoever hears nothing may pay again. The page's own words take its place.
    if (page.resting && !kind.mayRepeat) void showMessage(sentenceOf(end), 'success', 5);
    void rest(key, page, told.shows, [taken, told.succeeded?.(end.answer, given)]);
  } else {
    // The page's own words would be taken for a fault of what stands above it, or would hide that money may be on its way.
    const isNamed = page.resting || (end.how === 'unknown' && !kind.find && !kind.mayRepeat);
    void (told.failed ?? ErrorMessage)(end.error);
    if (isNamed) void showMessage(sentenceOf(end), 'error', 5);
  }
  await taken;
}
errands.tell = tell;

/** Until the page shows what was done, and has told it. */
async function rest(key: string, page: Page, shows: (() => boolean) | undefined, telling: unknown[]): Promise<void> {
  resting.add(key);
  const isShown = shows && when(shows, { signal: page.signal, timeout: LONGEST });
  await Promise.allSettled([...telling, isShown]);
  resting.delete(key);
}
