// A new carpool trip, kept while its driver answers, and its way to the platform: one tap publishes it once.
import { repository } from '../../../data/repository';
import { send } from '../../../flow/errand';
import { orSignInAgain, saying } from '../../../flow/errors';
import { keepTyped } from '../../../flow/keep-typed';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { tripsProvider } from '../../../holders/TripsProvider';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { Travel, TravelUpdateRequest } from '../../../records/trip';
import { errands, keyOf } from '../../../services/errands/errands';
import { publication } from '../../../services/errands/trips';
import { isAhead } from '../questions/ahead';
import { completeTrip } from '../questions/complete-trip';
import { CreateTravelProvider } from '../questions/CreateTravelProvider';
import { Wizard } from '../questions/Wizard';

/** Until four in the morning, in ms. */
const NIGHT = 4 * 3_600_000;

/** The answers as a text for the phone to keep. Roads are long, and found anew. */
function write({ travel, meeting, dropOff, comment }: CreateTravelProvider): string {
  const answers = {
    ...travel,
    lieuDeRencontreDepart: meeting.chosen,
    lieuDeRencontreArrivee: dropOff.chosen,
    comment: comment.text,
    coord: undefined,
  };
  return JSON.stringify(TravelUpdateRequest.toJson(answers));
}
const read = (text: string) => new CreateTravelProvider(TravelUpdateRequest.fromJson(JSON.parse(text)));

export class _PublishTravelState {
  readonly wizard: Wizard;
  readonly #page: Page<'PublishTravel'>;

  constructor(page: Page<'PublishTravel'>) {
    this.#page = page;
    const wizard = (this.wizard = new Wizard(page));
    const answers = {
      get text() {
        return write(wizard.trip);
      },
      type: (text: string) => wizard.begin(read(text)),
    };
    // Those of another day do not come back; a driver's day ends in the night.
    const day = Stamp.local().add(-NIGHT).toDay();
    wizard.onLeave = keepTyped(page, keyOf(publication, {}), { [day]: answers });
  }

  publish = async (): Promise<void> => {
    // One that may stand already is looked up in any case.
    if (!errands.open(publication, {}) && !isAhead(this.wizard)) return;
    const { trip } = this.wizard;
    const way = repository.getTransportWayString(await repository.getCurrentUserType());
    const travel = Travel.toJson(completeTrip(trip.travel, way));
    await send(this.#page, publication, travel, {
      closable: false,
      failed: orSignInAgain(saying(t('Une erreur est survenue.\nVeuillez réessayer.'))),
      taken: () => void tripsProvider.loadTrips(),
      succeeded: () => void nav.replace(this.#page, 'TravelPublishSuccessPage', {}, 'instant'),
      changed: published =>
        void nav.replace(this.#page, 'Trajets', { date: Travel.fromJson(published).dateHeureDepart! }, 'instant'),
    });
  };
}
