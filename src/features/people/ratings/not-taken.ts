// What a driver hears of a review that the platform has not taken: only its own refusal means that it has one already.
import { HttpFailure } from '../../../data/http';
import { saying } from '../../../flow/errors';
import { t } from '../../../lib/translation';

/** Above it, something on the way has answered in the platform's place. */
const OWN = 500;

export function notTaken(error: unknown): Promise<void> {
  const isRefused = error instanceof HttpFailure && error.status !== undefined && error.status <= OWN;
  return saying(isRefused ? t('Avis déjà posté.') : t('Une erreur est survenue.'))(error);
}
