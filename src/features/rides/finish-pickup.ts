// Ends a street pickup where the driver stands.
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { atWork, saying } from '../../flow/errors';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { permissions } from '../../phone/permissions';
import { PositionFailure } from '../../phone/position';
import type { DemandeCourse } from '../../records/ride';
import { Lieu } from '../../records/trip';
import { findPosition } from '../../services/exact-position';

async function finish({ id = 0 }: DemandeCourse): Promise<DemandeCourse> {
  if ((await permissions.query('positionService')) === 'denied') throw new PositionFailure('denied');
  const { latitude, longitude } = await findPosition();
  return repository.finishPickup({ courseId: id, lieuArrive: Lieu.toJson({ latitude, longitude }) });
}

function textOf(error: unknown): string {
  if (!(error instanceof PositionFailure)) return t('Une erreur est survenue');
  return error.reason === 'denied'
    ? t('Veuillez activer les services de localisation.')
    : t("Votre position n'a pas été trouvée. Veuillez réessayer.");
}

/** The finished ride; undefined when it goes on, and the driver has been told why. */
export async function finishPickup(page: Page, ride: DemandeCourse): Promise<DemandeCourse | undefined> {
  const failed = atWork(error => saying(textOf(error))(error));
  return (await act(page, 'ride', () => finish(ride), { failed }))?.answer;
}
