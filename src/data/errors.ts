// What a failed sign-in, registration or upload says to the driver.
import { t } from '../lib/translation';
import { HttpFailure } from './http';

const general = () => t('Une erreur est survenue.');

export const ErrorUtils = {
  handleLoginError(failure: unknown): string {
    console.warn(`Signing in failed. ${String(failure)}`);
    const status = failure instanceof HttpFailure ? failure.status : undefined;
    if (status === 404) return t("Cet utilisateur n'existe pas.");
    if (status === 400) return t('Identifiants incorrects. Veuillez réessayer.');
    return general();
  },

  /** The back end's sentence where it names what is wrong with the form. */
  handleSigninError(error: unknown): string {
    console.warn(`Registering failed. ${String(error)}`);
    const named = error instanceof HttpFailure && [400, 409, 422].includes(error.status ?? 0);
    return (named && error.said) || general();
  },

  getErrorMessage: (error: unknown): string => (error instanceof HttpFailure && error.said) || general(),
};
