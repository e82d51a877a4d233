// Asks for the day of a trip that is made once, or of its way back.
import { CalendarDays } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { showMessage } from '../../../flow/messages';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import css from './DayQuestion.module.css';
import { MonthCalendar } from './MonthCalendar';
import { Next, QuestionFrame } from './QuestionFrame';
import { tick } from './tick';
import { longDate } from './times';
import type { QuestionProps } from './Wizard';

const LAST = Stamp.of(2080, 1, 1);

interface Props extends QuestionProps {
  title: string;
  text: string;
  chosen: Stamp | undefined;
  weekBegins: number;
  onChoose: (day: Stamp) => void;
}

const DayQuestion = observer(({ wizard, title, text, chosen, weekBegins, onChoose }: Props) => {
  const today = Stamp.local();
  const choose = (day: Stamp) => {
    tick();
    onChoose(day);
  };
  return (
    <QuestionFrame title={title} text={text} foot={<Next disabled={!chosen} onClick={wizard.goToNext} />}>
      <section className={css.card}>
        {chosen && (
          <p className={css.chosen} role="status">
            <CalendarDays aria-hidden />
            {longDate(chosen)}
          </p>
        )}
        <MonthCalendar
          first={today}
          last={LAST}
          start={chosen && chosen.ms > today.ms ? chosen : today}
          weekBegins={weekBegins}
          isChosen={day => chosen?.sameDay(day) ?? false}
          onChoose={choose}
        />
      </section>
    </QuestionFrame>
  );
});

export const DateDepartWidget = observer(({ wizard }: QuestionProps) => {
  const choose = (day: Stamp) => {
    createTravelProvider.setDateDeDepart(day);
    wizard.trip.answer({ dateHeureDepart: day });
    if (!day.sameDay(Stamp.local())) return;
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
      chosen={wizard.trip.travel.dateHeureDepart}
      weekBegins={1}
      onChoose={choose}
    />
  );
});

export const ReturnDateWidget = observer(({ wizard }: QuestionProps) => (
  <DayQuestion
    wizard={wizard}
    title={t('Quand revenez-vous?')}
    text={t('Sélectionnez votre date de retour')}
    chosen={wizard.trip.travel.dateHeureDepartRetour}
    weekBegins={7}
    onChoose={day => wizard.trip.answer({ dateHeureDepartRetour: day })}
  />
));
