// The "+1" beside an arrival on a later day than the departure.
import type { Stamp } from '../../lib/stamp';
import css from './DaysDiff.module.css';

export function DaysDiff({ from, to }: { from: Stamp; to: Stamp }) {
  const days = to.day - from.day;
  return days >= 1 && <small className={css.days}>+{days}</small>;
}
