// A strip of one week to choose a day from, with buttons to the weeks beside it; the month opens what the page offers.
import { ChevronDown, ChevronLeft, ChevronRight } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { HorizontalWeekCalendarState } from '../../flow/week-calendar';
import type { Stamp } from '../../lib/stamp';
import { t, translation } from '../../lib/translation';
import css from './HorizontalWeekCalendar.module.css';
import { Pager } from '../pages/Pager';

const Day = observer(({ calendar, date }: { calendar: HorizontalWeekCalendarState; date: Stamp }) => (
  <button
    type="button"
    className={css.day}
    disabled={!calendar.isEnabled(date)}
    aria-pressed={date.sameDay(calendar.selectedDay)}
    aria-label={date.format(translation.locale, { weekday: 'long', day: 'numeric', month: 'long' })}
    onClick={() => calendar.select(date)}
  >
    <strong>{date.day}</strong>
    {date.format(translation.locale, { weekday: 'short' })}
  </button>
));

export const HorizontalWeekCalendar = observer(({ calendar }: { calendar: HorizontalWeekCalendarState }) => {
  const month = calendar.monday.format(translation.locale, { month: 'long', year: 'numeric' });
  const title = month[0]!.toUpperCase() + month.slice(1);
  return (
    <div className={css.calendar}>
      <div className={css.bar}>
        <button type="button" disabled={calendar.isBackDisabled} onClick={() => calendar.turn(calendar.week - 1)}>
          <ChevronLeft aria-hidden />
          {t('Précédent')}
        </button>
        {calendar.opensMonth ? (
          <button type="button" className={css.month} onClick={() => void calendar.tapMonth()}>
            {title}
            <ChevronDown aria-hidden />
          </button>
        ) : (
          <strong className={css.month}>{title}</strong>
        )}
        <button type="button" disabled={calendar.isNextDisabled} onClick={() => calendar.turn(calendar.week + 1)}>
          {t('Suivant')}
          <ChevronRight aria-hidden />
        </button>
      </div>
      <Pager at={calendar.week} first={calendar.firstWeek} onTurn={calendar.turn}>
        {week => (
          <div className={css.week}>
            {calendar.days(week).map(date => (
              <Day key={date.ms} calendar={calendar} date={date} />
            ))}
          </div>
        )}
      </Pager>
    </div>
  );
});
