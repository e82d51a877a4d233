// Asks on which days the driver of a regular trip comes back, and when.
import { observer } from 'mobx-react-lite';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { returnArrows } from './arrows';
import { QuestionFrame } from './QuestionFrame';
import { confirmReturn } from './regular-times';
import { RegularDays } from './RegularDays';
import type { QuestionProps } from './Wizard';

export const RegularReturnWidget = observer(({ wizard }: QuestionProps) => {
  const { returnHour, returnDays, repeatReturn } = createTravelProvider;
  const { setReturnHour, addReturnDays, removeReturnDays, updateRepeatReturn } = createTravelProvider;
  return (
    <QuestionFrame
      title={t('Sélectionnez vos horaires de retour')}
      text={t("Sélectionnez l'heure de retour")}
      foot={
        <Button wide onClick={() => void confirmReturn(wizard)}>
          {t('Continuer')}
        </Button>
      }
    >
      <RegularDays
        time={returnHour}
        onArrow={(column, arrow) => setReturnHour(returnArrows(returnHour, column, arrow))}
        title={t('Jours de retour')}
        way={t('(Retour)')}
        days={returnDays}
        onAdd={addReturnDays}
        onRemove={removeReturnDays}
        repeats={repeatReturn}
        onRepeat={updateRepeatReturn}
      />
    </QuestionFrame>
  );
});
