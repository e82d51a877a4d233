// The back end's invoice of one finished ride.
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import type { FactureVtc } from '../../records/ride';

export class _FactureDetailsState {
  readonly facture: Reading<FactureVtc>;

  constructor(page: Page<'FactureDetails'>) {
    this.facture = new Reading(page, () => repository.getFactureVtc({ courseId: page.needs.courseId }));
  }
}
