// The driver's vehicles, and who wants to rent them, as the platform knows both.
import { makeAutoObservable, reaction } from 'mobx';
import { repository } from '../data/repository';
import { OwnList } from '../flow/own-list';
import type { Page } from '../flow/page';
import type { AutoMoto } from '../records/account';
import type { DemandeLocation, LocationAuto } from '../records/rental';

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
  readonly #autos = new OwnList(repository.getUserAllAuto);
  readonly #requests = new OwnList(readRequests);

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get listAutoMoto(): readonly AutoMoto[] {
    return this.#autos.items;
  }
  get isLoading(): boolean {
    return this.#autos.isLoading;
  }
  get hasFailed(): boolean {
    return this.#autos.hasFailed;
  }
  get listDemandeLocation(): readonly RentalRequest[] {
    return this.#requests.items;
  }
  get isLoadingDemandeLocation(): boolean {
    return this.#requests.isLoading;
  }
  get hasDemandeLocationFailed(): boolean {
    return this.#requests.hasFailed;
  }

  /** Without `isRefresh` the list stays in view meanwhile. */
  initData(isRefresh = true): Promise<void> {
    return this.#autos.load(isRefresh);
  }
  initDemandeLocation(isRefresh = true): Promise<void> {
    return this.#requests.load(isRefresh);
  }

  /** For a page that shows the vehicles: it also reads them each time that it is in front again. */
  follow(page: Page): () => void {
    const stop = this.#autos.follow();
    const end = reaction(
      () => page.resting,
      isCovered => void (!isCovered && this.initData(false)),
    );
    return () => {
      stop();
      end();
    };
  }
  followDemandeLocation(): () => void {
    return this.#requests.follow();
  }
  /** The platform has just taken this from the driver: on a slow line the list would tell the former state for long. */
  change({ id }: Pick<AutoMoto, 'id'>, to: Partial<AutoMoto>): void {
    this.#autos.change(auto => (auto.id === id ? { ...auto, ...to } : auto));
  }
}

export const autoMotoProvider = new AutoMotoProvider();
