// What a failed back-end call says to the driver, and the end of a session whose token was refused.
import { HttpFailure } from '../data/http';
import { t, translation } from '../lib/translation';
import { session } from '../services/session';
import { showMessage } from './messages';
import { nav } from './navigator';

const told = new Set([400, 401, 404, 409, 498]);

/** The back end's own sentence where it has one for the driver, else a general one. */
export const failureText = (error: unknown): string =>
  (error instanceof HttpFailure && told.has(error.status ?? 0) && error.said) || t('Une erreur est survenue.');

/**
 * For `act`: tells a failure in these words, whatever it was. Only a refusal with one of the explained statuses speaks for
 * itself, and stands longer.
 */
export const saying =
  (text: string, ...explained: number[]) =>
  (error: unknown): Promise<void> => {
    console.warn(String(error));
    const said = error instanceof HttpFailure && explained.includes(error.status ?? 0) && error.said;
    return said ? showMessage(translation.find(said), 'error', 5) : showMessage(text, 'error');
  };

/**
 * For a driver at work, whose screens tell failures in words of their own: with a refused token every further try would
 * fail. A new home screen finds out, and leads to the login page.
 */
export function signInAgain(error: unknown): void {
  const isRefused = error instanceof HttpFailure && error.asksForSignIn && session.isCurrent(error.token);
  if (isRefused) void nav.clearTo('HomePage', { start: 'INSIDE' }, 'instant');
}

/** For the `act` of a driver at work: tells a failure, and sees to a refused token. */
export const atWork =
  (tell: (error: unknown) => unknown) =>
  (error: unknown): void => {
    void tell(error);
    signInAgain(error);
  };

/** Shows what went wrong. A refused token ends the session once the message has closed, and only if it is still the current one. */
export async function ErrorMessage(error: unknown): Promise<void> {
  // The text of a failure names method, path and status only.
  console.warn(String(error));
  await showMessage(failureText(error), 'error');
  if (error instanceof HttpFailure && error.status === 401 && session.isCurrent(error.token)) {
    await session.end();
    void nav.clearTo('LoginPage', {}, 'slide');
  }
}
