// Records under the days that are written in them, each day with its header.
import { observer } from 'mobx-react-lite';
import { Fragment, type ReactNode } from 'react';
import { dayHeader } from '../../lib/formats';
import { runsOf } from '../../lib/runs';
import type { Stamp } from '../../lib/stamp';
import css from './RecordsByDay.module.css';

interface Props<T> {
  records: readonly T[];
  /** A record without a date stands at the end, under no header. */
  dateOf: (record: T) => Stamp | undefined;
  /** Turns the order around: the newest day comes first, and within a day what the list has last. */
  isNewestFirst?: boolean;
  children: (record: T) => ReactNode;
}

/** The days with their records; the last one may have no date. */
export function daysOf<T>({ records, dateOf, isNewestFirst = false }: Omit<Props<T>, 'children'>) {
  const dayOf = (record: T) => dateOf(record)?.startOfDay().ms ?? 0;
  const dated = records.filter(dateOf).toSorted((a, b) => dayOf(a) - dayOf(b));
  if (isNewestFirst) dated.reverse();
  const undated = records.filter(record => !dateOf(record));
  return [...runsOf(dated, dayOf), ...(undated.length ? [undated] : [])].map(records => ({
    date: dateOf(records[0]!),
    records,
  }));
}

/** The newest day first, and within a day what the list has last; without headers. */
export const newestFirst = <T,>(records: readonly T[], dateOf: (record: T) => Stamp | undefined): T[] =>
  daysOf({ records, dateOf, isNewestFirst: true }).flatMap(({ records }) => records);

export const DayHeader = observer(({ date }: { date: Stamp }) => (
  <h2 className={css.day}>
    <span>{dayHeader(date)}</span>
  </h2>
));

export const RecordsByDay = <T,>({ children, ...given }: Props<T>) =>
  daysOf(given).map(({ date, records }) => (
    <Fragment key={date?.toDay() ?? ''}>
      {date && <DayHeader date={date} />}
      {records.map(children)}
    </Fragment>
  ));
