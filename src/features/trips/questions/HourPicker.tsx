// The chosen hour of a trip, which a tap opens to the list of all quarter hours.
import { CalendarX, Check, ChevronDown, ChevronRight, ChevronUp, CircleCheck, Clock, History } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import type { DateFormatObject, Time } from '../../../holders/CreateTravelProvider';
import { Stamp } from '../../../lib/stamp';
import { t, translation } from '../../../lib/translation';
import css from './HourPicker.module.css';
import { at, hasPassed, isOpen, longDate, isSameTime } from './times';

interface Props {
  label: string;
  hours: readonly DateFormatObject[];
  chosen: Time;
  /** The day that the hour belongs to. */
  day: Stamp;
  isUnfolded: boolean;
  onFold: () => void;
  onChoose: (hour: Stamp) => void;
}

const HourList = observer(({ hours, chosen, day, onChoose }: Props) => {
  const now = Stamp.local();
  const list = useRef<HTMLOListElement>(null);
  // The day begins far above the hours that still can be chosen.
  useEffect(() => {
    const free = [...list.current!.querySelectorAll<HTMLElement>('button:enabled')];
    const from = free.find(row => row.getAttribute('aria-pressed') === 'true') ?? free[0];
    if (from) list.current!.scrollTop = from.offsetTop - from.offsetHeight;
  }, []);
  return (
    <ol className={css.list} ref={list}>
      {hours.map(({ date, label }) => {
        const isChosen = isSameTime(date, chosen);
        const isPast = hasPassed(day, date, now);
        const Icon = isChosen ? CircleCheck : isPast ? History : Clock;
        return (
          <li key={label}>
            <button type="button" disabled={isPast} aria-pressed={isChosen} onClick={() => onChoose(date)}>
              <Icon aria-hidden />
              <span>
                <b>{label}</b>
                {!isPast && (isChosen ? t('Heure sélectionnée') : t('Disponible'))}
              </span>
              {!isPast && (isChosen ? <Check aria-hidden /> : <ChevronRight aria-hidden />)}
            </button>
          </li>
        );
      })}
    </ol>
  );
});

export const HourPicker = observer((props: Props) => {
  const { label, hours, chosen, day, isUnfolded, onFold } = props;
  const Fold = isUnfolded ? ChevronUp : ChevronDown;
  const time = at(day, chosen).format(translation.locale, { timeStyle: 'short' });
  return (
    <div className={css.picker}>
      <button type="button" className={css.chosen} aria-expanded={isUnfolded} onClick={onFold}>
        <Clock aria-hidden />
        <span>
          {label}
          <b data-open={isOpen(chosen)}>{time}</b>
        </span>
        <Fold aria-hidden />
      </button>
      {isUnfolded && hours.length === 0 && (
        <p className={css.none}>
          <CalendarX aria-hidden />
          {t('Aucune heure disponible pour le {date}', { date: longDate(day) })}
        </p>
      )}
      {isUnfolded && hours.length > 0 && (
        <section className={css.card}>
          <h2>
            {t('Heures disponibles')}
            <span>{`${hours.length} ${hours.length < 2 ? t('créneau') : t('créneaux')}`}</span>
          </h2>
          <HourList {...props} />
        </section>
      )}
    </div>
  );
});
