// Asks on which days a regular trip leaves, and when.
import { observer } from 'mobx-react-lite';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { startArrows } from './arrows';
import { QuestionFrame } from './QuestionFrame';
import { confirmDeparture } from './regular-times';
import { RegularDays } from './RegularDays';
import type { QuestionProps } from './Wizard';

export const RegularDepartureWidget = observer(({ wizard }: QuestionProps) => {
  const { startHour, startDays, repeatStart } = createTravelProvider;
  const { setStartHour, addStartDays, removeStartDays, updateRepeatStart } = createTravelProvider;
  return (
    <QuestionFrame
      title={t('Sélectionnez vos horaires')}
      text={t("Sélectionnez l'heure de départ")}
      foot={
        <Button wide onClick={() => void confirmDeparture(wizard)}>
          {t('Continuer')}
        </Button>
      }
    >
      <RegularDays
        time={startHour}
        onArrow={(column, arrow) => setStartHour(startArrows(startHour, column, arrow))}
        title={t('Jours de départ')}
        way={t('(Départ)')}
        days={startDays}
        onAdd={addStartDays}
        onRemove={removeStartDays}
        repeats={repeatStart}
        onRepeat={updateRepeatStart}
      />
    </QuestionFrame>
  );
});
