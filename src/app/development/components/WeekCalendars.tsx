// The week strip as a page uses it that shows one day: the month opens the wheels, and the strip follows them.
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { pickDate } from '../../../flow/dialogs';
import type { Page } from '../../../flow/page';
import { HorizontalWeekCalendarState } from '../../../flow/week-calendar';
import { Stamp } from '../../../lib/stamp';
import { HorizontalWeekCalendar } from '../../../ui/fields/HorizontalWeekCalendar';
import { usePage } from '../../../ui/pages/Frame';

function create(page: Page, onDateSelected: (date: Stamp) => void): HorizontalWeekCalendarState {
  const today = Stamp.local().startOfDay();
  const calendar = new HorizontalWeekCalendarState({
    selectedDate: today,
    minimumDate: Stamp.of(2024, 9, 1),
    maximumDate: today.addDays(10),
    onDateSelected,
    callback: async () => {
      const dates = { firstDate: Stamp.of(today.year - 100, 1, 1), initialDate: today, lastDate: Stamp.of(2080, 1, 1) };
      const date = await pickDate(page, dates);
      if (date) calendar.scrollToDate(date);
    },
  });
  return calendar;
}

export const WeekCalendars = observer(() => {
  const page = usePage();
  const [loaded, load] = useState<string[]>([]);
  const [calendar] = useState(() => create(page, date => load(days => [...days, date.toDay()])));
  return (
    <>
      <HorizontalWeekCalendar calendar={calendar} />
      <p>
        Loaded: <output aria-label="loaded">{loaded.join(' ')}</output>
      </p>
    </>
  );
});
