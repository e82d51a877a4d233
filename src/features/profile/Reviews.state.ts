// What members have written about the driver, or the driver about them, the newest first.
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { Stamp } from '../../lib/stamp';
import type { Avis } from '../../records/statistics';

/** A review without a date counts as written now. */
const writtenAt = ({ dateAvis }: Avis) => (dateAvis && Stamp.parse(dateAvis)?.instant) || Infinity;
const order = (a: Avis, b: Avis) => (writtenAt(a) === writtenAt(b) ? 0 : writtenAt(b) - writtenAt(a));

export class ReviewsState {
  readonly reading: Reading<Avis[]>;

  constructor(page: Page, isWritten: boolean) {
    this.reading = new Reading(page);
    const ask = isWritten ? repository.getAvisEmis : repository.getAvisRecus;
    void this.reading.load(async () => (await ask()).toSorted(order));
  }
}
