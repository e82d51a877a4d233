// The bar with what the driver can do next.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { Spinner } from '../../ui/pages/Spinner';
import css from './CourseAction.module.css';
import type { _CourseActionState } from './CourseAction.state';
import type { RideButton } from './ride-buttons';

const labels = {
  arrive: 'Je suis là',
  cancel: 'Annuler',
  start: 'Démarrer',
  pause: 'Activer pause',
  acceptPause: 'Confirmer pause-stop',
  refusePause: 'Refuser pause-stop',
  endPause: 'Terminer pause-stop',
  finish: 'Terminer',
  invoice: 'Voir le détail facture',
} as const satisfies Record<RideButton, string>;

const red: RideButton[] = ['cancel', 'pause', 'refusePause', 'endPause'];

export const CourseAction = observer(({ state }: { state: _CourseActionState }) => {
  const { buttons, isResting, isCancelled, canReassign } = state;
  return (
    <div className={css.bar} role="group" aria-label={t('Course')} aria-busy={isResting}>
      {isCancelled && <p>{t('Course annulée')}</p>}
      {!state.isKnown && <Spinner size={40} />}
      {buttons.map(button => (
        <Button
          key={button}
          className={css.button}
          look={red.includes(button) ? 'danger' : 'main'}
          onClick={() => state.run(button)}
        >
          {button === 'cancel' && canReassign ? t('Réattribuer') : t(labels[button])}
        </Button>
      ))}
    </div>
  );
});
