// What the driver has planned with all services: carpool trips, planned rides, the next shuttle and school trip.
import { makeAutoObservable } from 'mobx';
import { repository } from '../data/repository';
import { Latest } from '../flow/latest';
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

const missing = (what: string) => (error: unknown) => {
  console.warn(`${what} not known. ${String(error)}`);
  return undefined;
};

async function read(conducteur: number): Promise<Trips> {
  const [{ trajetConducteur }, rides, shuttle, school] = await Promise.all([
    repository.fetchTrajetsAvenir(),
    repository.getCoursesscheduler(),
    repository.prochaineCourseAeroport({ conducteur }).catch(missing('The next shuttle is')),
    repository.prochainvoyageSchool().catch(missing('The next school trip is')),
  ]);
  return { travels: trajetConducteur, rides, shuttle: shuttle?.id === undefined ? undefined : shuttle, school };
}

export class TripsProvider implements Trips {
  travels: Travel[] = [];
  rides: DemandeCourse[] = [];
  shuttle: AeroportTravel | undefined;
  school: JsonObject | undefined;
  isLoading = false;
  readonly #loading = new Latest();

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    session.whenEnding(this.init);
  }

  get totalTrips(): number {
    return this.travels.length + this.rides.length + Number(!!this.shuttle) + Number(!!this.school);
  }

  /** Forgets everything, also what is on its way. */
  init(): void {
    this.#loading.drop();
    this.take(none());
  }

  /** Never fails: without the planned rides the driver would be told less than the truth, so then nothing is held. */
  async loadTrips(): Promise<void> {
    const id = session.user?.id;
    if (id === undefined) return;
    this.isLoading = true;
    await this.#loading.take(
      () => read(id).catch(missing('The coming trips are')),
      found => this.take(found ?? none()),
    );
  }

  private take(trips: Trips): void {
    Object.assign(this, trips);
    this.isLoading = false;
  }
}

export const tripsProvider = new TripsProvider();
