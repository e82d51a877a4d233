// The back end's invoice of one finished ride.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import type { ProcessState } from '../../lib/kinds';
import type { FactureVtc } from '../../records/ride';

export class _FactureDetailsState {
  processState: ProcessState = 'NONE';
  facture: FactureVtc | undefined;
  readonly #page: Page<'FactureDetails'>;

  constructor(page: Page<'FactureDetails'>) {
    this.#page = page;
    makeAutoObservable(this, { facture: observableRef }, { autoBind: true });
    void this.getFactureVtc();
  }

  async getFactureVtc(): Promise<void> {
    this.processState = 'LOADING';
    try {
      this.show(await repository.getFactureVtc({ courseId: this.#page.needs.courseId }));
    } catch (error) {
      console.warn(`The invoice of a ride was not loaded. ${String(error)}`);
      this.show(undefined);
    }
  }

  private show(facture: FactureVtc | undefined): void {
    this.facture = facture;
    this.processState = facture ? 'SUCCESS' : 'ERROR';
  }
}
