// The driver's vehicles, as the platform knows them.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../data/repository';
import { Latest } from '../flow/latest';
import type { AutoMoto } from '../records/account';
import { session } from '../services/session';

export class AutoMotoProvider {
  isLoading = true;
  /** Whether there is nothing to show because the platform could not be asked. */
  hasFailed = false;
  autos: AutoMoto[] = [];
  readonly #reading = new Latest();

  constructor() {
    makeAutoObservable(this, { autos: observableRef }, { autoBind: true });
    session.whenEnding(this.empty);
  }

  /** After a failure the vehicles known before stay. */
  async initData(isRefresh = true): Promise<void> {
    if (isRefresh) this.wait();
    const read = () =>
      repository.getUserAllAuto().catch((error: unknown) => {
        console.warn(`The vehicles are not up to date. ${String(error)}`);
        return undefined;
      });
    await this.#reading.take(read, this.take);
  }

  private wait(): void {
    this.isLoading = true;
  }
  private take(autos: AutoMoto[] | undefined): void {
    this.isLoading = false;
    this.hasFailed = !autos && this.autos.length === 0;
    if (autos) this.autos = autos;
  }
  private empty(): void {
    this.#reading.drop();
    this.isLoading = true;
    this.hasFailed = false;
    this.autos = [];
  }
}

export const autoMotoProvider = new AutoMotoProvider();
