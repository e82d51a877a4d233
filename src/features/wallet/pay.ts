// What every payment has in common: one at a time, and no second one because an answer was lost.
import { HttpFailure } from '../../data/http';
import { act, showActing } from '../../flow/act';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { after } from '../../flow/repeat';
import { t } from '../../lib/translation';

const NAME = 'payment';

/**
 * Runs a step of a payment, whichever it is: none begins while another one runs. Where money moves, `succeeded` tells it: a ride
 * that was accepted meanwhile may have closed the page, and its driver would do it again.
 */
export const pay = <T>(
  page: Page,
  call: () => Promise<T>,
  failed: (error: unknown) => unknown,
  succeeded?: (answer: T) => unknown,
) => act(page, NAME, call, { failed, ...(succeeded && { succeeded }) });

/** While a payment runs, a hidden wait dialog comes back, and nothing else happens. */
export const isPaying = (page: Page): boolean => showActing(page, NAME);

/** The driver goes on waiting; whoever leaves meanwhile hears no more of it. */
export const keepWaiting = (page: Page, ms: number) =>
  act(page, NAME, () => new Promise<void>(done => after(page, ms, done)));

/** The platform may have done what it was asked: only a phone without a network has surely sent nothing. */
const isOpen = (error: unknown) =>
  !(error instanceof HttpFailure) || (!error.wasOffline && [undefined, 502, 504].includes(error.status));

/** Tells a refusal; without an answer the page closes, and the driver looks at the wallet first. */
export const orLookFirst = (page: Page, refused: (error: unknown) => unknown) => (error: unknown) => {
  if (!isOpen(error)) return refused(error);
  console.warn(`Nobody knows how a payment has ended. ${String(error)}`);
  void showMessage(t('Pas de réponse. Vérifiez votre portefeuille avant de recommencer.'), 'warning', 5);
  return nav.close(page);
};
