// Asks for the hour at which the driver comes back.
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { t } from '../../../lib/translation';
import { HourPicker } from './HourPicker';
import { Next, QuestionFrame } from './QuestionFrame';
import { confirmReturnHour } from './return-time';
import type { QuestionProps } from './Wizard';

export const ReturnTimeWidget = observer(({ wizard }: QuestionProps) => {
  const [isUnfolded, unfold] = useState(false);
  return (
    <QuestionFrame
      title={t('À quelle heure souhaitez-vous retrouver vos passagers?')}
      text={t('Choisissez une heure qui convient à tous')}
      foot={!isUnfolded && <Next onClick={() => confirmReturnHour(wizard)} />}
    >
      <HourPicker
        label={t('Heure de retour')}
        chosen={wizard.trip.travel.dateHeureDepartRetour}
        isUnfolded={isUnfolded}
        onUnfold={unfold}
        onChoose={wizard.trip.setReturnHour}
      />
    </QuestionFrame>
  );
});
