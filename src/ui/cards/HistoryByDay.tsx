// The page of a history by day: the week strip above, the day's records below, and a button back at the thumb.
import { ArrowLeft } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import type { HistoryByDay as Day } from '../../flow/history-by-day';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import css from './HistoryByDay.module.css';
import { HorizontalWeekCalendar } from '../fields/HorizontalWeekCalendar';
import { Failed, Loading } from '../pages/Outcome';
import { usePage } from '../pages/Frame';
import { PullToRefresh } from '../pages/PullToRefresh';

interface Props<T> {
  history: Day<T>;
  /** What stands there while the first day is on its way, if not something that turns. */
  coming?: ReactNode;
  /** Whether a pull asks for the day anew; only what scrolls is pulled. */
  pulls?: boolean;
  /** Draws the records of the day; a day without any is its business too. */
  children: (data: T) => ReactNode;
}

const Records = observer(({ history, coming = <Loading />, children }: Props<any>) => {
  const { data, isLoading, processState } = history;
  if (processState === 'ERROR') return <Failed retry={() => void history.load()} />;
  if (data === undefined) return coming;
  return (
    <>
      {isLoading && <div className={css.loading} role="progressbar" aria-label={t('Chargement')} />}
      {children(data)}
    </>
  );
});

export function HistoryByDay<T>({ history, coming, pulls = false, children }: Props<T>) {
  const page = usePage();
  return (
    <main className={css.page}>
      <header>
        <HorizontalWeekCalendar calendar={history.calendar} />
      </header>
      <PullToRefresh className={css.records} refresh={pulls ? () => void history.load() : undefined}>
        <Records history={history} coming={coming}>
          {children}
        </Records>
      </PullToRefresh>
      <button type="button" className={css.back} aria-label={t('Retour')} onClick={() => nav.close(page)}>
        <ArrowLeft aria-hidden />
      </button>
    </main>
  );
}
