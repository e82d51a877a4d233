// The chosen hour of a trip, which a tap opens to the list of all quarter hours.
import { Check, ChevronDown, ChevronRight, ChevronUp, CircleCheck, Clock, History } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { Stamp } from '../../../lib/stamp';
import { t, translation } from '../../../lib/translation';
import css from './HourPicker.module.css';
import { hasPassed, isSameTime, nowInBenin } from './times';

/** Every quarter of a day. */
const hours = Array.from({ length: 96 }, (_, index) => Stamp.of(2020, 1, 1, 0, index * 15));

interface Props {
  label: string;
  /** The hour, on the day that it belongs to. */
  chosen: Stamp;
  isUnfolded: boolean;
  onUnfold: (isUnfolded: boolean) => void;
  onChoose: (hour: Stamp) => void;
}

const HourList = observer(({ chosen, onUnfold, onChoose }: Props) => {
  const now = nowInBenin();
  const choose = (hour: Stamp) => {
    onUnfold(false);
    onChoose(hour);
  };
  const list = useRef<HTMLOListElement>(null);
  // The day begins far above the hours that still can be chosen.
  useEffect(() => {
    const free = [...list.current!.querySelectorAll<HTMLElement>('button:enabled')];
    const from = free.find(row => row.getAttribute('aria-pressed') === 'true') ?? free[0];
    if (from) list.current!.scrollTop = from.offsetTop - from.offsetHeight;
  }, []);
  return (
    <ol className={css.list} ref={list}>
      {hours.map(hour => {
        const isChosen = isSameTime(hour, chosen);
        const isPast = hasPassed(chosen, hour, now);
        const Icon = isChosen ? CircleCheck : isPast ? History : Clock;
        return (
          <li key={hour.ms}>
            <button type="button" disabled={isPast} aria-pressed={isChosen} onClick={() => choose(hour)}>
              <Icon aria-hidden />
              <span>
                <b>{hour.toTime().replace(':', ' : ')}</b>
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
  const { label, chosen, isUnfolded, onUnfold } = props;
  const Fold = isUnfolded ? ChevronUp : ChevronDown;
  const time = chosen.format(translation.locale, { timeStyle: 'short' });
  return (
    <div className={css.picker}>
      <button type="button" className={css.chosen} aria-expanded={isUnfolded} onClick={() => onUnfold(!isUnfolded)}>
        <Clock aria-hidden />
        <span>
          {label}
          <b>{time}</b>
        </span>
        <Fold aria-hidden />
      </button>
      {isUnfolded && (
        <section className={css.card}>
          <h2>
            <Clock aria-hidden />
            {t('Heures disponibles')}
            <span>{`${hours.length} ${t('créneaux')}`}</span>
          </h2>
          <HourList {...props} />
        </section>
      )}
    </div>
  );
});
