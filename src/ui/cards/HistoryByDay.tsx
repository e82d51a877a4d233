// The page of a history by day: the day's records below the week strip.
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import type { HistoryByDay as Day } from '../../flow/history-by-day';
import { t } from '../../lib/translation';
import css from './HistoryByDay.module.css';
import { DayPage } from '../pages/DayPage';
import { Failed, Loading } from '../pages/Outcome';

interface Props<T> {
  history: Day<T>;
  /** What stands there while the first day is on its way, if not something that turns. */
  coming?: ReactNode;
  /** Says that the day could not be had, if not in the usual words. */
  failed?: ReactNode;
  pulls?: boolean;
  /** Stands above the day's records. */
  note?: ReactNode;
  /** Draws the records of the day; a day without any is its business too. */
  children: (data: T) => ReactNode;
}

const Records = observer(({ history, coming = <Loading />, failed, children }: Props<any>) => {
  const { answer, hasFailed, isComing, isAsking } = history.reading;
  if (isComing) return coming;
  if (hasFailed) return failed ?? <Failed retry={() => void history.load()} />;
  return (
    <>
      {isAsking && <div className={css.loading} role="progressbar" aria-label={t('Chargement')} />}
      {children(answer)}
    </>
  );
});

export const HistoryByDay = <T,>({ history, coming, failed, pulls = false, note, children }: Props<T>) => (
  <DayPage calendar={history.calendar} refresh={pulls ? () => void history.load() : undefined}>
    {note}
    <Records history={history} coming={coming} failed={failed}>
      {children}
    </Records>
  </DayPage>
);
