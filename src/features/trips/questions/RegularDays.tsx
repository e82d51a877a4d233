// Asks on which days a regular trip leaves, or comes back, and when.
import { CalendarDays, ChevronDown, ChevronUp, Clock, X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { twoDigits } from '../../../lib/formats';
import type { Stamp } from '../../../lib/stamp';
import { t, translation } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { returnArrows, startArrows } from './arrows';
import type { Column, Rule } from './arrows';
import { CalendarDialog } from './CalendarDialog';
import { QuestionFrame } from './QuestionFrame';
import { confirmDeparture, confirmReturn } from './regular-times';
import css from './RegularDays.module.css';
import { buildDaysList, dayInWords } from './times';
import type { Time } from './times';
import type { QuestionProps } from './Wizard';

interface HourProps {
  time: Time;
  arrows: Rule;
  onHour: (time: Time) => void;
}
const HourCard = observer(({ time, arrows, onHour }: HourProps) => {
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
            <button type="button" aria-label={earlier} onClick={() => onHour(arrows(time, column, 'up'))}>
              <ChevronUp aria-hidden />
            </button>
            <b>{twoDigits(time[column])}</b>
            <button type="button" aria-label={later} onClick={() => onHour(arrows(time, column, 'down'))}>
              <ChevronDown aria-hidden />
            </button>
          </div>
        ))}
      </div>
    </section>
  );
});

interface DaysProps {
  heading: string;
  /** Behind the heading, in red. */
  way: string;
  days: readonly Stamp[];
  onAdd: (day: Stamp) => void;
  onRemove: (day: Stamp) => void;
}
const letters = () => [t('L'), t('M'), t('Me'), t('J'), t('V'), t('S'), t('D')];

const Days = observer(({ heading, way, days, onAdd, onRemove }: DaysProps) => {
  const [isOpen, setOpen] = useState(false);
  const weekDays = buildDaysList();
  const { locale } = translation;
  const isChosen = (day: Stamp) => days.some(chosen => chosen.sameDay(day));
  const others = days.filter(day => !weekDays.some(weekDay => weekDay.sameDay(day)));
  return (
    <section className={css.days}>
      <header>
        <div>
          <h2>
            {heading} <em>{way}</em>
          </h2>
          {days.length > 0 && (
            <p role="status">{days.length === 1 ? dayInWords(days[0]!) : `${days.length} jours sélectionnés`}</p>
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

interface Props extends QuestionProps, HourProps, DaysProps {
  title: string;
  text: string;
  onNext: () => Promise<void>;
}
const RegularDays = observer(({ wizard, title, text, onNext, ...props }: Props) => {
  const { travel, answer } = wizard.trip;
  const next = (
    <Button wide onClick={() => void onNext()}>
      {t('Continuer')}
    </Button>
  );
  return (
    <QuestionFrame title={title} text={text} foot={next}>
      <HourCard {...props} />
      <Days {...props} />
      <label className={css.repeat}>
        {t('Répétition mensuelle')}
        {/* The platform repeats a trip with its way back, or neither. */}
        <input
          type="checkbox"
          role="switch"
          checked={travel.repeatHebdo ?? false}
          onChange={event => answer({ repeatHebdo: event.currentTarget.checked })}
        />
      </label>
    </QuestionFrame>
  );
});

export const RegularDepartureWidget = observer(({ wizard }: QuestionProps) => {
  const { travel, setStartHour, addStartDays, removeStartDays } = wizard.trip;
  return (
    <RegularDays
      wizard={wizard}
      title={t('Sélectionnez vos horaires')}
      text={t("Sélectionnez l'heure de départ")}
      time={travel.dateHeureDepart}
      arrows={startArrows}
      onHour={setStartHour}
      heading={t('Jours de départ')}
      way={t('(Départ)')}
      days={travel.regulierDepartAller}
      onAdd={addStartDays}
      onRemove={removeStartDays}
      onNext={() => confirmDeparture(wizard)}
    />
  );
});
export const RegularReturnWidget = observer(({ wizard }: QuestionProps) => {
  const { travel, setReturnHour, addReturnDays, removeReturnDays } = wizard.trip;
  return (
    <RegularDays
      wizard={wizard}
      title={t('Sélectionnez vos horaires de retour')}
      text={t("Sélectionnez l'heure de retour")}
      time={travel.dateHeureDepartRetour}
      arrows={returnArrows}
      onHour={setReturnHour}
      heading={t('Jours de retour')}
      way={t('(Retour)')}
      days={travel.regulierDepartRetour}
      onAdd={addReturnDays}
      onRemove={removeReturnDays}
      onNext={() => confirmReturn(wizard)}
    />
  );
});
