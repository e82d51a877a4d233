// Opens what the driver has planned, each trip on the page of its service.
import { makeAutoObservable } from 'mobx';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { onReturn } from '../../flow/repeat';
import { openShuttle } from '../../tasks/shuttle';
import { researchProvider } from '../../holders/ResearchProvider';
import { tripsProvider } from '../../holders/TripsProvider';
import type { Stamp } from '../../lib/stamp';
import type { DemandeCourse } from '../../records/ride';
import type { AeroportTravel } from '../../records/shuttle';
import type { Travel } from '../../records/trip';

/** For how many people the driver keeps seats, or is asked to: nobody comes along who was refused, or has cancelled. */
export const seatsOf = ({ passagers }: Travel): number =>
  passagers
    .filter(({ statut = '' }) => !['REFUSE', 'ANNULE'].includes(statut))
    .reduce((sum, { nbrPlaceReserve = 1 }) => sum + nbrPlaceReserve, 0);

export class _UpcomingTripsPageState {
  isLoading = false;
  readonly #page: Page<'UpcomingTripsPage'>;

  constructor(page: Page<'UpcomingTripsPage'>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
    // The trip that the driver comes back from may be over.
    onReturn(page, tripsProvider.loadTrips);
  }

  async start(): Promise<void> {
    this.isLoading = true;
    await tripsProvider.loadTrips();
    this.isLoading = false;
  }

  openShuttle({ id = 0 }: AeroportTravel): void {
    void openShuttle(this.#page, id);
  }
  openSchool(dateDepart: Stamp): void {
    void nav.push('HistoriqueKidway', { dateDepart });
  }
  openCarpool(trip: Travel): void {
    researchProvider.setSelectedTravel(trip);
    void nav.push('TrajetDetails', { count: trip.vues }, 'instant');
  }
  openRide(travelRequest: DemandeCourse): void {
    void nav.push('DetailsCourses', { travelRequest, back: true }, 'instant');
  }
}
