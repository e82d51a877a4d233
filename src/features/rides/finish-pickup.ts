// Ends a street pickup where the driver stands.
import { send } from '../../flow/errand';
import { orSignInAgain, saying } from '../../flow/errors';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { PositionFailure } from '../../phone/position';
import type { DemandeCourse } from '../../records/ride';
import { isShown, rideStep } from '../../services/errands/rides';
import type { RideFollower } from './ride-follower';

function textOf(error: unknown): string {
  if (!(error instanceof PositionFailure)) return t('Une erreur est survenue');
  return error.reason === 'denied'
    ? t('Veuillez activer les services de localisation.')
    : t("Votre position n'a pas été trouvée. Veuillez réessayer.");
}

/** Goes on with the finished ride; when it is not finished, the driver is told why. */
export function finishPickup(
  page: Page,
  { record }: RideFollower,
  finished: (ride: DemandeCourse) => void,
): Promise<void> {
  const given = { courseId: record.id ?? 0, step: 'finishPickup' } as const;
  return send(page, rideStep, given, {
    shows: () => isShown('finishPickup', record),
    succeeded: (end = record) => finished(end),
    failed: orSignInAgain(error => saying(textOf(error))(error)),
  });
}
