// A month of days to choose from; it is turned by its arrows, or swiped.
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { Stamp } from '../../../lib/stamp';
import { t, translation } from '../../../lib/translation';
import { Pager } from '../../../ui/pages/Pager';
import css from './MonthCalendar.module.css';
import { nowInBenin } from './times';

interface Props {
  /** The first and the last day that can be chosen. */
  first: Stamp;
  last: Stamp;
  /** A day of the month that is shown first. */
  start?: Stamp | undefined;
  /** 1 for Monday to 7 for Sunday. */
  weekBegins?: number;
  /** In which language the letters of the week stand, if not in the app's. */
  weekLocale?: string;
  isChosen: (day: Stamp) => boolean;
  onChoose: (day: Stamp) => void;
}

const DAY = 86_400_000;
/** Months are counted, so that one follows the other over the end of the year. */
const numberOf = ({ year, month }: Stamp) => year * 12 + month - 1;
const monthOf = (number: number) => Stamp.of(Math.floor(number / 12), (number % 12) + 1, 1);

export const MonthCalendar = observer((props: Props) => {
  const { locale } = translation;
  const { first, last, start = first, weekBegins = 1, weekLocale = locale, isChosen, onChoose } = props;
  const [at, turn] = useState(() => numberOf(start));
  const today = nowInBenin();

  const dayButton = (day: Stamp) => (
    <button
      type="button"
      key={day.day}
      disabled={day.ms < first.startOfDay().ms || day.ms > last.ms}
      aria-pressed={isChosen(day)}
      aria-current={day.sameDay(today) ? 'date' : undefined}
      aria-label={day.format(locale, { weekday: 'long', day: 'numeric', month: 'long' })}
      onClick={() => onChoose(day)}
    >
      {day.day}
    </button>
  );
  const month = (number: number) => {
    const begin = monthOf(number);
    const before = (begin.weekday - weekBegins + 7) % 7;
    const count = Math.round((monthOf(number + 1).ms - begin.ms) / DAY);
    return (
      <div className={css.days}>
        {Array.from({ length: before }, (_, index) => (
          <i key={`before ${index}`} />
        ))}
        {Array.from({ length: count }, (_, index) => dayButton(begin.addDays(index)))}
      </div>
    );
  };
  // Any Monday.
  const monday = Stamp.of(2024, 1, 1);
  return (
    <div className={css.calendar}>
      <header>
        <button
          type="button"
          aria-label={t('Mois précédent')}
          disabled={at <= numberOf(first)}
          onClick={() => turn(at - 1)}
        >
          <ChevronLeft aria-hidden />
        </button>
        <h2 aria-live="polite">{monthOf(at).format(locale, { month: 'long', year: 'numeric' })}</h2>
        <button
          type="button"
          aria-label={t('Mois suivant')}
          disabled={at >= numberOf(last)}
          onClick={() => turn(at + 1)}
        >
          <ChevronRight aria-hidden />
        </button>
      </header>
      <div className={css.week} aria-hidden>
        {[0, 1, 2, 3, 4, 5, 6].map(index => (
          <span key={index}>{monday.addDays(weekBegins - 1 + index).format(weekLocale, { weekday: 'narrow' })}</span>
        ))}
      </div>
      <Pager at={at} first={numberOf(first)} last={numberOf(last)} onTurn={turn}>
        {month}
      </Pager>
    </div>
  );
});
