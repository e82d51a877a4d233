// Asks for the hour of departure, and for the seats.
import { Minus, Plus } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { seatsText } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { useOwnState } from '../../../ui/pages/Frame';
import css from './DepartureTimeWidget.module.css';
import { _DepartureTimeWidgetState } from './DepartureTimeWidget.state';
import { HourPicker } from './HourPicker';
import { Next, QuestionFrame } from './QuestionFrame';
import type { QuestionProps } from './Wizard';

const Seats = observer(({ state }: { state: _DepartureTimeWidgetState }) => (
  <div className={css.seats}>
    <button type="button" aria-label={t('Un siège de moins')} onClick={() => state.addSeats(-1)}>
      <Minus aria-hidden />
    </button>
    <output>{seatsText(state.seats)}</output>
    <button type="button" aria-label={t('Un siège de plus')} onClick={() => state.addSeats(1)}>
      <Plus aria-hidden />
    </button>
  </div>
));

export const DepartureTimeWidget = observer(({ wizard }: QuestionProps) => {
  const state = useOwnState(_DepartureTimeWidgetState, wizard);
  const [isUnfolded, unfold] = useState(false);
  const { typeTrajet, dateHeureDepart } = wizard.trip.travel;
  const next = <Next onClick={state.next} />;
  if (typeTrajet !== 'PONCTUEL') {
    return (
      <QuestionFrame title={t('Nombre de sièges disponibles')} foot={next}>
        <Seats state={state} />
      </QuestionFrame>
    );
  }
  return (
    <QuestionFrame
      title={t('À quelle heure souhaitez-vous retrouver vos passagers?')}
      text={t('Choisissez une heure qui convient à tous')}
      foot={next}
    >
      <HourPicker
        label={t('Heure de départ')}
        chosen={dateHeureDepart}
        isUnfolded={isUnfolded}
        onUnfold={unfold}
        onChoose={wizard.trip.setStartHour}
      />
      {!isUnfolded && (
        <section className={css.further}>
          <h2>{t('Nombre de sièges disponibles')}</h2>
          <Seats state={state} />
        </section>
      )}
    </QuestionFrame>
  );
});
