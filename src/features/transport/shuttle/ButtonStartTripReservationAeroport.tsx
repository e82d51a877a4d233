// What the driver can do next with an airport ride.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { Foot } from '../../../ui/pages/Foot';
import { Over } from '../Over';
import type { Aeroporttrajetcontroller } from './Aeroporttrajetcontroller';

export const ButtonStartTripReservationAeroport = observer(({ ride }: { ride: Aeroporttrajetcontroller }) => {
  const { isResting, taximanuelconducteurdemarrer, taximanuelconducteurterminer } = ride;
  switch (ride.currentCourseAeroport.statut) {
    case 'ATTRIBUEE':
      return (
        <Foot>
          <GlowingCommandButton disabled={isResting} onClick={() => void taximanuelconducteurdemarrer()}>
            {t('Démarrer la navette')}
          </GlowingCommandButton>
        </Foot>
      );
    case 'ENCOURS':
      return (
        <Foot>
          <GlowingCommandButton disabled={isResting} onClick={() => void taximanuelconducteurterminer()}>
            {t('Terminer la navette')}
          </GlowingCommandButton>
        </Foot>
      );
    case 'TERMINEE':
      return <Over text={t('Course terminée')} />;
    case 'ANNULEE':
      return <Over text={t('Course annulée')} isCancelled />;
    default:
      return null;
  }
});
