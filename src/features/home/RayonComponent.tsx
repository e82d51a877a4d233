// The driver's search radius between a minus and a plus button, and the sheet that holds them.
import { Minus, Plus } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { showMessage } from '../../flow/messages';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { SheetHead } from '../../ui/pages/SheetHead';
import css from './RayonComponent.module.css';

interface Props {
  /** They read the radius themselves, send the new one, and keep it once the back end has accepted it. */
  increment: () => void;
  decrement: () => void;
}

export const RayonComponent = observer(({ increment, decrement }: Props) => {
  const { rayon, minimum, maximum } = userProvider;
  const less = () =>
    rayon === minimum
      ? void showMessage(t('Le rayon minimal autorisé est de {minimum} Km', { minimum }), 'error')
      : decrement();
  const more = () =>
    rayon === maximum ? void showMessage(t('Vous avez atteint la limite maximale'), 'error') : increment();
  return (
    <div className={css.stepper}>
      <button type="button" data-end={rayon === minimum} aria-label={t('Réduire le rayon')} onClick={less}>
        <Minus aria-hidden />
      </button>
      <output className={css.value}>{rayon ?? '–'} KM</output>
      <button type="button" data-end={rayon === maximum} aria-label={t('Agrandir le rayon')} onClick={more}>
        <Plus aria-hidden />
      </button>
    </div>
  );
});

export const RayonComponentCustom = ({ onClose, ...steps }: Props & { onClose: () => void }) => (
  <BottomSheet onClose={onClose} label="Ajuster le rayon">
    <SheetHead title="Ajuster le rayon" onClose={onClose} />
    <RayonComponent {...steps} />
  </BottomSheet>
);
