// Opens what the driver has planned, each trip on the page of its service.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { researchProvider } from '../../holders/ResearchProvider';
import { tripsProvider } from '../../holders/TripsProvider';
import type { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import type { AeroportTravel } from '../../records/shuttle';
import type { Travel } from '../../records/trip';

export class _UpcomingTripsPageState {
  readonly #page: Page<'UpcomingTripsPage'>;

  constructor(page: Page<'UpcomingTripsPage'>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  start(): void {
    void tripsProvider.loadTrips();
  }

  async openShuttle({ id = 0 }: AeroportTravel): Promise<void> {
    const found = await act(this.#page, 'shuttle', () => repository.detailsCourseAeroport({ id }), {
      failed: saying(t('Une erreur est survenue. Veuillez réessayer.')),
    });
    // A ride offer that has come meanwhile stays in front.
    if (found && nav.isOnTop(this.#page)) void nav.push('DetailsCourseNavette', { travelRequest: found.answer });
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
