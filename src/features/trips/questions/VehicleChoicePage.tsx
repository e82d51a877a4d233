// Asks with which vehicle the driver makes the trip.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { useOwnState } from '../../../ui/pages/Frame';
import { Empty, Failed, Loading } from '../../../ui/pages/Outcome';
import { CovoAutoMotoCard } from './CovoAutoMotoCard';
import { QuestionFrame } from './QuestionFrame';
import css from './VehicleChoicePage.module.css';
import { VehicleChoicePageState } from './VehicleChoicePage.state';
import type { QuestionProps } from './Wizard';

export const VehicleChoicePage = observer(({ wizard }: QuestionProps) => {
  const state = useOwnState(VehicleChoicePageState, wizard);
  const { answer: vehicles = [], isComing, hasFailed, reload } = state.vehicles;
  if (isComing) return <Loading />;
  if (hasFailed) return <Failed retry={() => void reload()} />;
  return (
    <QuestionFrame title={t('Choisir le véhicule')} text={t('Sélectionnez le véhicule pour votre trajet')}>
      {vehicles.length === 0 && (
        <Empty title={t('Aucun véhicule trouvé')} text={t('Ajoutez un véhicule pour commencer')} />
      )}
      {vehicles.map(vehicle => (
        <button
          type="button"
          className={css.vehicle}
          key={vehicle.id}
          aria-label={[vehicle.autoMotoName, vehicle.autoMotoModel].join(' ')}
          aria-pressed={vehicle.id === wizard.trip.travel.autoId}
          onClick={() => void state.pick(vehicle)}
        >
          <CovoAutoMotoCard auto={vehicle} />
        </button>
      ))}
    </QuestionFrame>
  );
});
