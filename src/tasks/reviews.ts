// The order of what members have written about each other.
import { Stamp } from '../lib/stamp';
import type { Avis } from '../records/statistics';

/** A review without a date counts as written now. */
const writtenAt = ({ dateAvis }: Avis) => (dateAvis && Stamp.parse(dateAvis)?.instant) || Infinity;
const order = (a: Avis, b: Avis) => (writtenAt(a) === writtenAt(b) ? 0 : writtenAt(b) - writtenAt(a));
export const newestFirst = (reviews: readonly Avis[]): Avis[] => reviews.toSorted(order);
