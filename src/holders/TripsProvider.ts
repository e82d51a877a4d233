// What the driver has planned with all services: carpool trips, planned rides, the next shuttle and school trip.
import { makeAutoObservable, runInAction } from 'mobx';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import type { JsonObject } from '../records/codec';
import type { DemandeCourse } from '../records/ride';
import type { AeroportTravel } from '../records/shuttle';
import type { Travel } from '../records/trip';
import { session } from '../services/session';

interface Trips {
  travels: Travel[];
  rides: DemandeCourse[];
  shuttle: AeroportTravel | undefined;
  /** As the back end words it; its "date_depart" is read. */
  school: JsonObject | undefined;
}
const none = (): Trips => ({ travels: [], rides: [], shuttle: undefined, school: undefined });

/** A service that refuses has nothing for this driver. */
const orNone = (error: unknown) => {
  if (error instanceof HttpFailure && !error.isLost) return undefined;
  throw error;
};
/** Each service is asked by itself: a slow or failed one holds up no other. */
const services: { [name in keyof Trips]: (conducteur: number) => Promise<Trips[name]> } = {
  travels: async () => (await repository.fetchTrajetsAvenir()).trajetConducteur,
  rides: () => repository.getCoursesscheduler(),
  async shuttle(conducteur) {
    const next = await repository.prochaineCourseAeroport({ conducteur }).catch(orNone);
    return next?.id === undefined ? undefined : next;
  },
  async school() {
    const next = await repository.prochainvoyageSchool().catch(orNone);
    // The reply also names the children.
    return next && { date_depart: next.date_depart ?? null };
  },
};

export class TripsProvider implements Trips {
  travels: Travel[] = [];
  rides: DemandeCourse[] = [];
  shuttle: AeroportTravel | undefined;
  school: JsonObject | undefined;
  /** Some service has not answered yet. */
  isLoading = false;
  /** Some service did not answer: what was known of it stays, and there may be more. */
  hasFailed = false;
  /** Anew for each loading: what an older one brings no longer counts. */
  #loading = {};

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    session.whenEnding(this.init);
  }

  get totalTrips(): number {
    return this.travels.length + this.rides.length + Number(!!this.shuttle) + Number(!!this.school);
  }

  /** Forgets everything, also what is on its way. */
  init(): void {
    this.#loading = {};
    Object.assign(this, none(), { isLoading: false, hasFailed: false });
  }

  /** Never fails. */
  async loadTrips(): Promise<void> {
    const id = session.user?.id;
    if (id === undefined) return;
    const loading = (this.#loading = {});
    const take = (found: Partial<TripsProvider>) =>
      runInAction(() => void (loading === this.#loading && Object.assign(this, found)));
    take({ isLoading: true, hasFailed: false });
    const load = async (name: keyof Trips) => {
      try {
        take({ [name]: await services[name](id) });
      } catch (error) {
        console.warn(`Some coming trips are not known. ${String(error)}`);
        take({ hasFailed: true });
      }
    };
    await Promise.all((Object.keys(services) as (keyof Trips)[]).map(load));
    take({ isLoading: false });
  }
}

export const tripsProvider = new TripsProvider();
