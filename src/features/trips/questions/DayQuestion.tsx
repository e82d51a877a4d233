// Asks for the day of a trip that is made once, or of its way back.
import { CalendarDays } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { showMessage } from '../../../flow/messages';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import css from './DayQuestion.module.css';
import { MonthCalendar } from './MonthCalendar';
import { Next, QuestionFrame } from './QuestionFrame';
import { tick } from './tick';
import { at, longDate, nowInBenin } from './times';
import type { QuestionProps } from './Wizard';

const LAST = Stamp.of(2080, 1, 1);

interface Props extends QuestionProps {
  title: string;
  text: string;
  chosen: Stamp;
  weekBegins: number;
  onChoose: (day: Stamp) => void;
}

const DayQuestion = observer(({ wizard, title, text, chosen, weekBegins, onChoose }: Props) => {
  const today = nowInBenin();
  const choose = (day: Stamp) => {
    tick();
    onChoose(day);
  };
  return (
    <QuestionFrame title={title} text={text} foot={<Next onClick={wizard.goToNext} />}>
      <section className={css.card}>
        <p className={css.chosen} role="status">
          <CalendarDays aria-hidden />
          {longDate(chosen)}
        </p>
        <MonthCalendar
          first={today}
          last={LAST}
          start={chosen.ms > today.ms ? chosen : today}
          weekBegins={weekBegins}
          isChosen={day => chosen.sameDay(day)}
          onChoose={choose}
        />
      </section>
    </QuestionFrame>
  );
});

export const DateDepartWidget = observer(({ wizard }: QuestionProps) => {
  const { travel, answer } = wizard.trip;
  const choose = (day: Stamp) => {
    answer({ dateHeureDepart: at(day, travel.dateHeureDepart) });
    if (!day.sameDay(nowInBenin())) return;
    const warning = t('Attention: Pour le {date}, vous ne pourrez pas sélectionner les heures déjà passées.', {
      date: longDate(day),
    });
    void showMessage(warning, 'error', 4);
  };
  return (
    <DayQuestion
      wizard={wizard}
      title={t('Quand partez-vous?')}
      text={t('Sélectionnez votre date de départ')}
      chosen={travel.dateHeureDepart}
      weekBegins={1}
      onChoose={choose}
    />
  );
});

export const ReturnDateWidget = observer(({ wizard }: QuestionProps) => {
  const { travel, answer } = wizard.trip;
  return (
    <DayQuestion
      wizard={wizard}
      title={t('Quand revenez-vous?')}
      text={t('Sélectionnez votre date de retour')}
      chosen={travel.dateHeureDepartRetour}
      weekBegins={7}
      onChoose={day => answer({ dateHeureDepartRetour: at(day, travel.dateHeureDepartRetour) })}
    />
  );
});
