// What the driver has planned with all services: carpool trips, planned rides, the next shuttle and school trip.
import { makeAutoObservable } from 'mobx';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { Reading } from '../flow/reading';
import type { JsonObject } from '../records/codec';
import type { DemandeCourse } from '../records/ride';
import type { AeroportTravel } from '../records/shuttle';
import type { Travel } from '../records/trip';
import { session } from '../services/session';

/** A service that refuses has nothing for this driver. */
const orNone = (error: unknown) => {
  if (error instanceof HttpFailure && !error.isLost) return undefined;
  throw error;
};
/** Each service is asked by itself: a slow or failed one holds up no other. */
export class TripsProvider {
  readonly #travels = new Reading(session, async () => (await repository.fetchTrajetsAvenir()).trajetConducteur);
  readonly #rides = new Reading(session, () => repository.getCoursesscheduler());
  readonly #shuttle = new Reading(session, async () => {
    const next = await repository.prochaineCourseAeroport({ conducteur: session.user?.id ?? 0 }).catch(orNone);
    return next?.id === undefined ? undefined : next;
  });
  readonly #school = new Reading(session, async () => {
    const next = await repository.prochainvoyageSchool().catch(orNone);
    // The reply also names the children.
    return next && { date_depart: next.date_depart ?? null };
  });
  readonly #services = [this.#travels, this.#rides, this.#shuttle, this.#school];

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get travels(): Travel[] {
    return this.#travels.answer ?? [];
  }
  get rides(): DemandeCourse[] {
    return this.#rides.answer ?? [];
  }
  get shuttle(): AeroportTravel | undefined {
    return this.#shuttle.answer;
  }
  /** As the back end words it; its "date_depart" is read. */
  get school(): JsonObject | undefined {
    return this.#school.answer;
  }
  get totalTrips(): number {
    return this.travels.length + this.rides.length + Number(!!this.shuttle) + Number(!!this.school);
  }
  /** Some service did not answer, and is perhaps asked again: what was known of it stays, and there may be more. */
  get hasFailed(): boolean {
    return this.#services.some(({ isOutdated }) => isOutdated);
  }

  init(): void {
    for (const service of this.#services) service.forget();
  }
  async loadTrips(): Promise<void> {
    await Promise.all(this.#services.map(service => service.renew()));
  }
}

export const tripsProvider = new TripsProvider();
