// Where a trip begins and ends: found in the search, and taken over when the driver goes on.
import { makeAutoObservable, when } from 'mobx';
import { repository } from '../../../data/repository';
import { saying, telling } from '../../../flow/errors';
import { nav } from '../../../flow/navigator';
import { userProvider } from '../../../holders/UserProvider';
import { t } from '../../../lib/translation';
import type { Lieu } from '../../../records/trip';
import { whereIs } from './ExactPlace';
import type { Wizard } from './Wizard';

export type End = 'depart' | 'arrival';

export class _PlaceQuestionState {
  readonly #wizard: Wizard;
  readonly #end: End;

  constructor(wizard: Wizard, end: End) {
    this.#wizard = wizard;
    this.#end = end;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get chosen(): Lieu | undefined {
    const { lieuDepart, lieuArrivee } = this.#wizard.trip.travel;
    return this.#end === 'depart' ? lieuDepart : lieuArrivee;
  }

  async search(): Promise<void> {
    const place = await nav.push('AutoplexionPlace');
    if (!place || !whereIs(place)) return;
    const { trip } = this.#wizard;
    if (this.#end === 'depart') {
      trip.chooseDepart(place);
      await userProvider.setMemorySearchList(place);
    } else {
      trip.chooseArrival(place);
      await userProvider.setMemoryArriverSearchList(place);
    }
  }

  confirm(): void {
    if (this.#end === 'depart') void this.confirmDepart();
    else void this.confirmArrival();
  }
  /** Trips begin only in the countries that the platform serves. */
  private async confirmDepart(): Promise<void> {
    const { ask, trip, goToNext } = this.#wizard;
    const at = whereIs(this.chosen);
    // It was published without a position: only the search knows one.
    if (!at) return this.search();
    const call = () => repository.verificationPays({ latitude: at.latitude, longitude: at.longitude });
    const take = () => {
      trip.meeting.unpin();
      goToNext();
    };
    await ask(`country ${JSON.stringify(at)}`, call, take, telling({ explained: 'all' }));
  }
  private async confirmArrival(): Promise<void> {
    const { trip, goToNext, ask } = this.#wizard;
    const to = whereIs(this.chosen);
    if (!to) return this.search();
    trip.dropOff.unpin();
    // They come while the driver looks for the exact place.
    trip.findRoads();
    // A new trip can be published without them.
    if (!trip.published) return goToNext();
    const wait = async () => {
      await when(() => !trip.roads.isComing);
      if (!trip.roads.options.length) throw new Error('There is no road between the two places');
    };
    const failure = t("Une erreur est survenue lors de la récupération des coordonnées de l'itinéraire");
    await ask(`roads to ${JSON.stringify(to)}`, wait, goToNext, saying(failure));
  }
}
