// What a failed sign-in, registration or upload says to the driver.
import { t } from '../lib/translation';
import { isObject } from '../records/codec';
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

  /** What the back end says, whatever the status; several faults in one line. */
  getErrorMessage(error: unknown): string {
    const { message } = error instanceof HttpFailure && isObject(error.body) ? error.body : {};
    return (!isObject(message) && [message].flat().join(' ')) || general();
  },
};
