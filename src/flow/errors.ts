// What a failed call says to the driver:
//
// | For | The back end's own sentence | Any other failure |
// |---|---|---|
// | `ErrorMessage`: what `act` says by itself; a 401 ends the session | for 400, 401, 404, 409 and 498 | "Une erreur est survenue." |
// | `saying`: a screen with words of its own | for the statuses that it names | those words |
// | `ErrorUtils.handleLoginError`: signing in | never | a text for 404 and 400 |
// | `ErrorUtils.handleSigninError`: registering | for 400, 409 and 422 | "Une erreur est survenue." |
// | `ErrorUtils.getErrorMessage`: uploads | always, several faults in one line | "Une erreur est survenue." |
//
// `orSignInAgain` adds the way to the sign-in for a refused token: a driver at work would only meet the next refusal.
import { HttpFailure } from '../data/http';
import { t, translation } from '../lib/translation';
import { session } from '../services/session';
import { goHome, goToSignIn } from './home';
import { showMessage } from './messages';
import type { Tone } from './messages';
import { nav } from './navigator';

export interface Rule {
  /** The statuses whose sentence is meant for the driver. */
  explained?: readonly number[] | 'all';
  /** What is said of any other failure. */
  otherwise?: string;
  /** Those that also say what to do next: they stand longer. */
  long?: readonly number[];
  /** Red, unless the screen tells its failures in another colour. */
  tone?: Tone;
}

/** The platform's own sentences that most screens show. */
export const USUAL = { explained: [400, 401, 404, 409, 498] } satisfies Rule;

export function failureText(error: unknown, rule: Rule = USUAL): string {
  const { otherwise = t('Une erreur est survenue.') } = rule;
  if (!(error instanceof HttpFailure)) return otherwise;
  const { explained = [] } = rule;
  const isExplained = explained === 'all' || explained.includes(error.status ?? 0);
  return (isExplained && error.said && translation.find(error.said)) || otherwise;
}

/** For `act`: tells a failure by a rule of the screen's own. */
export const telling =
  (rule: Rule) =>
  (error: unknown): Promise<void> => {
    // The text of a failure names method, path and status only.
    console.warn(String(error));
    const isLong = error instanceof HttpFailure && error.said && rule.long?.includes(error.status ?? 0);
    return showMessage(failureText(error, rule), rule.tone ?? 'error', isLong ? 5 : 3);
  };

/** For `act`: tells a failure in these words; only a refusal with one of the explained statuses speaks for itself. */
export const saying = (otherwise: string, ...explained: number[]) => telling({ otherwise, explained, long: explained });
/** Tells every failure in these words, without the red. */
export const sayingPlainly = (otherwise: string) => telling({ otherwise, tone: 'plain' });

/**
 * For a driver at work, whose screens tell failures in words of their own: with a refused token every further try would
 * fail. A new home screen finds out, and leads to the login page.
 */
export function signInAgain(error: unknown): void {
  if (!(error instanceof HttpFailure && error.asksForSignIn && session.isCurrent(error.token))) return;
  // Another refusal has led there already.
  if (!nav.shows('LoginPage')) goHome('instant');
}

/** For the `act` of a driver at work: tells a failure, and sees to a refused token. */
export const orSignInAgain =
  (tell: (error: unknown) => unknown) =>
  (error: unknown): void => {
    void tell(error);
    signInAgain(error);
  };

/** Shows what went wrong. A refused token ends the session once the message has closed, and only if it is still the current one. */
export async function ErrorMessage(error: unknown): Promise<void> {
  console.warn(String(error));
  await showMessage(failureText(error), 'error');
  if (error instanceof HttpFailure && error.status === 401 && session.isCurrent(error.token)) {
    await session.lapse();
    goToSignIn();
  }
}

export const ErrorUtils = {
  handleLoginError(error: unknown): string {
    console.warn(`Signing in failed. ${String(error)}`);
    const status = error instanceof HttpFailure ? error.status : undefined;
    if (status === 404) return t("Cet utilisateur n'existe pas.");
    if (status === 400) return t('Identifiants incorrects. Veuillez réessayer.');
    return failureText(error, {});
  },
  handleSigninError(error: unknown): string {
    console.warn(`Registering failed. ${String(error)}`);
    return failureText(error, { explained: [400, 409, 422] });
  },
  getErrorMessage: (error: unknown): string => failureText(error, { explained: 'all' }),
};
