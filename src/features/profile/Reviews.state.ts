// What members have written about the driver, or the driver about them, the newest first.
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { newestFirst } from '../../tasks/reviews';
import type { Avis } from '../../records/statistics';

export class ReviewsState {
  readonly reading: Reading<Avis[]>;

  constructor(page: Page, isWritten: boolean) {
    const ask = isWritten ? repository.getAvisEmis : repository.getAvisRecus;
    this.reading = new Reading(page, async () => newestFirst(await ask()));
  }
}
