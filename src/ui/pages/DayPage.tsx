// The frame of a page about one day: the week strip above, the day's content below, and a button back at the thumb.
import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import { nav } from '../../flow/navigator';
import type { HorizontalWeekCalendarState } from '../../flow/week-calendar';
import { t } from '../../lib/translation';
import { HorizontalWeekCalendar } from '../fields/HorizontalWeekCalendar';
import { RoundButton } from '../fields/RoundButton';
import css from './DayPage.module.css';
import { usePage } from './Frame';
import { PullToRefresh } from './PullToRefresh';

interface Props {
  calendar: HorizontalWeekCalendarState;
  /** What a pull at the content does. */
  refresh?: (() => void) | undefined;
  children: ReactNode;
}

export function DayPage({ calendar, refresh, children }: Props) {
  const page = usePage();
  return (
    <main className={css.page}>
      <header>
        <HorizontalWeekCalendar calendar={calendar} />
      </header>
      <PullToRefresh className={css.content} refresh={refresh}>
        {children}
      </PullToRefresh>
      <RoundButton className={css.back} icon={ArrowLeft} label={t('Retour')} onClick={() => nav.close(page)} />
    </main>
  );
}
