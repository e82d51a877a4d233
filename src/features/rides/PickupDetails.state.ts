// A street pickup after its end: its figures and its invoice; one found still running can be finished here.
import { makeAutoObservable } from 'mobx';
import { isOver } from '../../flow/follow-record';
import { goHome, leavePage } from '../../flow/home';
import { nav } from '../../flow/navigator';
import type { Needs } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { showInvoice } from '../../tasks/show-invoice';
import { Way } from '../../tasks/way';
import { placeAt } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import type { DemandeCourse } from '../../records/ride';
import { endedRides } from '../../services/ended-rides';
import { PdfInvoiceApiClick } from '../../services/invoices/ride';
import { finishPickup } from './finish-pickup';
import { createRideFollower, endsOf, markSeen } from './ride-follower';
import type { RideFollower } from './ride-follower';

/** The way as it was driven; undefined when only the roads between its ends can show it. */
function drivenWay({ travelRequest, fromHistory, polylines }: Needs<'PickupDetails'>): readonly Place[] | undefined {
  if (fromHistory) return travelRequest.ligne.flatMap(({ lat, lng }) => placeAt(lat, lng) ?? []);
  return polylines ?? (travelRequest.statut === 'TERMINEE' ? undefined : []);
}

export class _PickupDetailsState {
  readonly way: Way;
  readonly #follower: RideFollower;
  readonly #page: Page<'PickupDetails'>;

  constructor(page: Page<'PickupDetails'>) {
    const { travelRequest } = page.needs;
    this.#page = page;
    this.#follower = createRideFollower(page, travelRequest);
    const ends = endsOf(travelRequest);
    this.way = new Way(page, () => ends, { known: drivenWay(page.needs) });
    makeAutoObservable(this, { way: false }, { autoBind: true });
    page.onBack = () => {
      leavePage(page);
      return true;
    };
    if (travelRequest.statut === 'TERMINEE') markSeen(page, travelRequest);
    if (isOver(travelRequest)) void endedRides.bill(travelRequest);
    void this.#follower.read();
  }

  get travelRequest(): DemandeCourse {
    return this.#follower.record;
  }

  openItineraire(): void {
    this.way.navigate(true);
  }

  async openInvoice(): Promise<void> {
    const failed = (error: unknown) => console.warn(`The invoice was not opened. ${String(error)}`);
    await showInvoice(this.#page, () => PdfInvoiceApiClick.generate(this.travelRequest), failed);
  }
  openInvoiceDetails(): void {
    const { travelRequest } = this;
    void nav.push('FactureDetails', { courseId: travelRequest.id ?? 0, courseData: travelRequest });
  }

  finish(): Promise<void> {
    return finishPickup(this.#page, this.#follower, travelRequest => {
      void nav.replace(this.#page, 'PickupDetails', { travelRequest, fromHistory: false });
    });
  }

  goHome(): void {
    goHome();
  }
}
