// A street pickup after its end: its figures and its invoice; one found still running can be finished here.
import { makeAutoObservable } from 'mobx';
import { act } from '../../flow/act';
import { goHome, leavePage } from '../../flow/home';
import { nav } from '../../flow/navigator';
import type { Needs } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import type { Place } from '../../lib/distance';
import type { DemandeCourse } from '../../records/ride';
import { openPickupInvoice, sendPickupInvoice } from '../../services/invoices/jobs';
import { MapUtilsOne } from '../../services/MapUtils';
import { finishPickup } from './finish-pickup';
import { RideFollower } from './ride-follower';
import { RideRoute } from './RideRoute';

/** The way as it was driven; undefined when only the roads between its ends can show it. */
function drivenWay({ travelRequest, fromHistory, polylines }: Needs<'PickupDetails'>): readonly Place[] | undefined {
  if (fromHistory)
    return travelRequest.ligne.flatMap(({ lat, lng }) =>
      lat === undefined || lng === undefined ? [] : { latitude: lat, longitude: lng },
    );
  return polylines ?? (travelRequest.statut === 'TERMINEE' ? undefined : []);
}

export class _PickupDetailsState {
  readonly route: RideRoute;
  readonly #follower: RideFollower;
  readonly #page: Page<'PickupDetails'>;

  constructor(page: Page<'PickupDetails'>) {
    const { travelRequest } = page.needs;
    this.#page = page;
    this.#follower = new RideFollower(page, travelRequest);
    this.route = new RideRoute(page, travelRequest, drivenWay(page.needs));
    makeAutoObservable(this, { route: false }, { autoBind: true });
    page.onBack = () => {
      leavePage(page);
      return true;
    };
    void sendPickupInvoice(travelRequest);
    void this.#follower.read();
  }

  get travelRequest(): DemandeCourse {
    return this.#follower.ride;
  }

  openItineraire(): void {
    const { depart, arrivee } = this.route;
    MapUtilsOne.openMap(depart.latitude, depart.longitude, arrivee.latitude, arrivee.longitude);
  }

  async openInvoice(): Promise<void> {
    const failed = (error: unknown) => console.warn(`The invoice was not opened. ${String(error)}`);
    await act(this.#page, 'invoice', () => openPickupInvoice(this.travelRequest), { failed });
  }
  openInvoiceDetails(): void {
    const { travelRequest } = this;
    void nav.push('FactureDetails', { courseId: travelRequest.id ?? 0, courseData: travelRequest });
  }

  async finish(): Promise<void> {
    const travelRequest = await finishPickup(this.#page, this.travelRequest);
    if (travelRequest) void nav.replace(this.#page, 'PickupDetails', { travelRequest, fromHistory: false });
  }

  goHome(): void {
    goHome();
  }
}
