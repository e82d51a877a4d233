// The driver's vehicles, and who wants to rent them, as the platform knows both.
import { makeAutoObservable } from 'mobx';
import { repository } from '../data/repository';
import type { Page } from '../flow/page';
import { Reading } from '../flow/reading';
import { onReturn } from '../flow/repeat';
import type { AutoMoto } from '../records/account';
import type { DemandeLocation, LocationAuto } from '../records/rental';
import { session } from '../services/session';

type RentalRequest = DemandeLocation & { vehicule: LocationAuto };

/** Nobody could tell what such a request is about. */
const hasVehicle = (request: DemandeLocation): request is RentalRequest => request.vehicule !== undefined;

async function readRequests(): Promise<RentalRequest[]> {
  const requests = await repository.getListDemandeLocation();
  const known = requests.filter(hasVehicle);
  if (known.length < requests.length) console.warn('A rental request without its vehicle was left out.');
  return known;
}

export class AutoMotoProvider {
  readonly #autos = new Reading(session, repository.getUserAllAuto);
  readonly #requests = new Reading(session, readRequests);

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get listAutoMoto(): readonly AutoMoto[] {
    return this.#autos.answer ?? [];
  }
  get isLoading(): boolean {
    return this.#autos.isComing;
  }
  get hasFailed(): boolean {
    return this.#autos.hasFailed;
  }
  get listDemandeLocation(): readonly RentalRequest[] {
    return this.#requests.answer ?? [];
  }
  get isLoadingDemandeLocation(): boolean {
    return this.#requests.isComing;
  }
  get hasDemandeLocationFailed(): boolean {
    return this.#requests.hasFailed;
  }

  /** Without `isRefresh` the list stays in view meanwhile. */
  initData(isRefresh = true): Promise<void> {
    return isRefresh ? this.#autos.reload() : this.#autos.renew();
  }
  initDemandeLocation(isRefresh = true): Promise<void> {
    return isRefresh ? this.#requests.reload() : this.#requests.renew();
  }

  /**
   * For a page that shows the vehicles: it also reads them each time that it is in front again. `isRefresh` is for whoever comes
   * back from a page above it.
   */
  follow(page: Page, isRefresh: boolean): () => void {
    void this.initData();
    return onReturn(page, isFromPage => this.initData(isFromPage && isRefresh));
  }
  /** The same for one that shows the requests, which stay as they are for whoever was only on a page above it. */
  followRequests(page: Page): () => void {
    void this.initDemandeLocation();
    return onReturn(page, (_, wasAway) => wasAway && this.initDemandeLocation(false));
  }
  /** The platform has just taken this from the driver: on a slow line the list would tell the former state for long. */
  change({ id }: Pick<AutoMoto, 'id'>, to: Partial<AutoMoto>): void {
    const autos = this.#autos.answer?.map(auto => (auto.id === id ? { ...auto, ...to } : auto));
    if (autos) this.#autos.put(autos);
  }
}

export const autoMotoProvider = new AutoMotoProvider();
