// Asks for the hour at which the driver comes back.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { useOwnState } from '../../../ui/pages/Frame';
import { HourPicker } from './HourPicker';
import { Next, QuestionFrame } from './QuestionFrame';
import { _ReturnTimeWidgetState } from './ReturnTimeWidget.state';
import type { QuestionProps } from './Wizard';

export const ReturnTimeWidget = observer(({ wizard }: QuestionProps) => {
  const state = useOwnState(_ReturnTimeWidgetState, wizard);
  return (
    <QuestionFrame
      title={t('À quelle heure souhaitez-vous retrouver vos passagers?')}
      text={t('Choisissez une heure qui convient à tous')}
      foot={!state.isUnfolded && <Next onClick={state.next} />}
    >
      <HourPicker
        label={t('Heure de retour')}
        chosen={wizard.trip.travel.dateHeureDepartRetour}
        isUnfolded={state.isUnfolded}
        onFold={state.fold}
        onChoose={state.chooseHour}
      />
    </QuestionFrame>
  );
});
