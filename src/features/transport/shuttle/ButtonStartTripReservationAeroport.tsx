// What the driver can do next with an airport ride.
import { CircleCheck } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import type { Aeroporttrajetcontroller } from './Aeroporttrajetcontroller';
import css from './ButtonStartTripReservationAeroport.module.css';

export const ButtonStartTripReservationAeroport = observer(({ ride }: { ride: Aeroporttrajetcontroller }) => {
  const { isSettling, taximanuelconducteurdemarrer, taximanuelconducteurterminer } = ride;
  switch (ride.currentCourseAeroport.statut) {
    case 'ATTRIBUEE':
      return (
        <div className={css.bar}>
          <GlowingCommandButton disabled={isSettling} onClick={() => void taximanuelconducteurdemarrer()}>
            {t('Démarrer la navette')}
          </GlowingCommandButton>
        </div>
      );
    case 'ENCOURS':
      return (
        <div className={css.bar}>
          <GlowingCommandButton disabled={isSettling} onClick={() => void taximanuelconducteurterminer()}>
            {t('Terminer la navette')}
          </GlowingCommandButton>
        </div>
      );
    case 'TERMINEE':
      return (
        <div className={css.bar}>
          <p className={css.over} role="status">
            <CircleCheck aria-hidden />
            {t('Course terminée')}
          </p>
        </div>
      );
    default:
      return null;
  }
});
