// The vehicle of a trip. With it the platform can say when the trip arrives and what a seat should cost.
import { repository } from '../../../data/repository';
import { showMessageThen } from '../../../flow/messages';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import type { AutoMoto } from '../../../records/account';
import { askDistance, askPrice, endsOf, readDistance } from './measure';
import type { Wizard } from './Wizard';

export class VehicleChoicePageState {
  readonly vehicles: Reading<AutoMoto[]>;
  #tapped: AutoMoto | undefined;
  readonly #wizard: Wizard;

  constructor(wizard: Wizard) {
    this.#wizard = wizard;
    this.vehicles = new Reading(wizard.page, repository.getCovoitureAuto);
  }

  async pick(vehicle: AutoMoto): Promise<void> {
    const { ask, trip, goToNext, goToPrev, displaySnack, question } = this.#wizard;
    const { travel, published } = trip;
    this.#tapped = vehicle;
    // For a new trip it is enough to have any.
    const leastSeats = (published && travel.nombrePlace) || 1;
    if ((vehicle.nombreSieges ?? 0) < leastSeats) {
      // Another vehicle may have been picked while the message stood.
      const goBack = () => this.#tapped === vehicle && this.#wizard.question === question && goToPrev();
      return showMessageThen(t('Veuillez renseigner le nombre correct de sièges'), 'error', goBack);
    }
    const call = async () => {
      const reply = await askDistance(travel);
      if (!reply?.rows?.length) return undefined;
      const way = readDistance(reply);
      return { way, price: await askPrice(travel, way.metres / 1000) };
    };
    await ask(
      `vehicle ${vehicle.id} ${endsOf(travel)}`,
      call,
      found => {
        if (!found) return displaySnack(t('Aucun trajet trouvé entre ces deux points.'));
        const { way, price } = found;
        trip.setTravelPriceObject(price);
        trip.pickVehicle(vehicle);
        trip.answer({
          distance: way.metres / 1000,
          dateHeureArrive: travel.dateHeureDepart.add(way.ms),
          ...(travel.natureTrajet === 'ALLERRETOUR' && {
            dateHeureArriveRetour: travel.dateHeureDepartRetour.add(way.ms),
          }),
        });
        goToNext();
      },
      error => {
        console.warn(`The price of a trip is not known. ${String(error)}`);
        displaySnack(t('Une erreur est survenue lors de la récupération du coût du trajet.'));
      },
    );
  }
}
