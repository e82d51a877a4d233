// What a driver hears of a review that the platform has not taken: only a refusal means that it has one already.
import { HttpFailure } from '../../../data/http';
import { sayingPlainly } from '../../../flow/errors';
import { t } from '../../../lib/translation';

export function tellReviewRefused(error: unknown): Promise<void> {
  const isRefused = error instanceof HttpFailure && !error.isLost;
  return sayingPlainly(isRefused ? t('Avis déjà posté.') : t('Une erreur est survenue.'))(error);
}
