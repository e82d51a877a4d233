// Ends a street pickup where the driver stands.
import { repository } from '../../data/repository';
import { atWork, saying } from '../../flow/errors';
import type { Steps } from '../../flow/steps';
import { t } from '../../lib/translation';
import { permissions } from '../../phone/permissions';
import { PositionFailure } from '../../phone/position';
import type { DemandeCourse } from '../../records/ride';
import { Lieu } from '../../records/trip';
import { endedRides } from '../../services/ended-rides';
import { findPosition } from '../../services/exact-position';

async function finish({ id }: DemandeCourse): Promise<DemandeCourse> {
  if ((await permissions.query('positionService')) === 'denied') throw new PositionFailure('denied');
  const { latitude, longitude } = await findPosition();
  if (id !== undefined) await endedRides.remember(id);
  return repository.finishPickup({ courseId: id ?? 0, lieuArrive: Lieu.toJson({ latitude, longitude }) });
}

function textOf(error: unknown): string {
  if (!(error instanceof PositionFailure)) return t('Une erreur est survenue');
  return error.reason === 'denied'
    ? t('Veuillez activer les services de localisation.')
    : t("Votre position n'a pas été trouvée. Veuillez réessayer.");
}

/** Goes on with the finished ride; when it is not finished, the driver is told why. */
export function finishPickup(
  steps: Steps<DemandeCourse>,
  ride: DemandeCourse,
  finished: (ride: DemandeCourse) => void,
): Promise<void> {
  return steps.take({
    call: () => finish(ride),
    isDone: ({ statut }) => statut === 'TERMINEE',
    succeeded: (end = ride) => finished(end),
    failed: atWork(error => saying(textOf(error))(error)),
    closable: true,
  });
}
