// The hour and the days of a regular trip, or of its way back.
import { CalendarDays, ChevronDown, ChevronUp, Clock, X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import type { Time } from '../../../holders/CreateTravelProvider';
import { twoDigits } from '../../../lib/formats';
import type { Stamp } from '../../../lib/stamp';
import { t, translation } from '../../../lib/translation';
import type { Arrow, Column } from './arrows';
import { CalendarDialog } from './CalendarDialog';
import css from './RegularDays.module.css';
import { dayInWords } from './times';

interface HourProps {
  time: Time;
  onArrow: (column: Column, arrow: Arrow) => void;
}
const HourCard = observer(({ time, onArrow }: HourProps) => {
  const columns: [Column, string, string, string][] = [
    ['hour', t('Heures'), t('Une heure plus tôt'), t('Une heure plus tard')],
    ['minute', t('Minutes'), t('Des minutes plus tôt'), t('Des minutes plus tard')],
  ];
  return (
    <section className={css.hour}>
      <p role="status">
        <Clock aria-hidden />
        {`${twoDigits(time.hour)}:${twoDigits(time.minute)}`}
      </p>
      <div className={css.columns}>
        {columns.map(([column, name, earlier, later]) => (
          <div key={column}>
            <span>{name}</span>
            <button type="button" aria-label={earlier} onClick={() => onArrow(column, 'up')}>
              <ChevronUp aria-hidden />
            </button>
            <b>{twoDigits(time[column])}</b>
            <button type="button" aria-label={later} onClick={() => onArrow(column, 'down')}>
              <ChevronDown aria-hidden />
            </button>
          </div>
        ))}
      </div>
    </section>
  );
});

interface DaysProps {
  title: string;
  /** Behind the title, in red. */
  way: string;
  days: readonly Stamp[];
  onAdd: (day: Stamp) => void;
  onRemove: (day: Stamp) => void;
}
const letters = () => [t('L'), t('M'), t('Me'), t('J'), t('V'), t('S'), t('D')];

const Days = observer(({ title, way, days, onAdd, onRemove }: DaysProps) => {
  const [isOpen, setOpen] = useState(false);
  const { weekDays } = createTravelProvider;
  const { locale } = translation;
  const isChosen = (day: Stamp) => days.some(chosen => chosen.sameDay(day));
  const others = days.filter(day => !weekDays.some(weekDay => weekDay.sameDay(day)));
  return (
    <section className={css.days}>
      <header>
        <div>
          <h2>
            {title} <em>{way}</em>
          </h2>
          {days.length > 0 && (
            <p role="status">
              {days.length === 1 ? dayInWords(days[0]!) : t('{count} jours sélectionnés', { count: days.length })}
            </p>
          )}
        </div>
        <button type="button" aria-label={t('Sélection des dates')} onClick={() => setOpen(true)}>
          <CalendarDays aria-hidden />
        </button>
      </header>
      <div className={css.week}>
        {weekDays.map((day, index) => (
          <button
            type="button"
            key={day.ms}
            aria-pressed={isChosen(day)}
            aria-label={day.format(locale, { weekday: 'long', day: 'numeric', month: 'long' })}
            onClick={() => (isChosen(day) ? onRemove(day) : onAdd(day))}
          >
            {letters()[index]}
          </button>
        ))}
      </div>
      {others.length > 0 && (
        <div className={css.others}>
          {others.map(day => (
            <button
              type="button"
              key={day.ms}
              aria-label={t('Retirer le {date}', { date: dayInWords(day) })}
              onClick={() => onRemove(day)}
            >
              {dayInWords(day)}
              <X aria-hidden />
            </button>
          ))}
        </div>
      )}
      {isOpen && <CalendarDialog onConfirm={chosen => chosen.forEach(onAdd)} onClose={() => setOpen(false)} />}
    </section>
  );
});

interface Props extends HourProps, DaysProps {
  repeats: boolean;
  onRepeat: (repeats: boolean) => void;
}
export const RegularDays = observer(({ repeats, onRepeat, ...props }: Props) => (
  <>
    <HourCard {...props} />
    <Days {...props} />
    <label className={css.repeat}>
      {t('Répétition mensuelle')}
      <input
        type="checkbox"
        role="switch"
        checked={repeats}
        onChange={event => onRepeat(event.currentTarget.checked)}
      />
    </label>
  </>
));
