// What the driver can do next with an airport ride.
import { CircleCheck } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { Foot } from '../../../ui/pages/Foot';
import type { Aeroporttrajetcontroller } from './Aeroporttrajetcontroller';
import css from './ButtonStartTripReservationAeroport.module.css';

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
      return (
        <Foot>
          <p className={css.over} role="status">
            <CircleCheck aria-hidden />
            {t('Course terminée')}
          </p>
        </Foot>
      );
    default:
      return null;
  }
});
