// Floats over the map of a ride: that it pauses, and the way to the phone's own navigation.
import { CirclePause, Navigation } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import css from './PauseItineraire.module.css';

interface Props {
  paused: boolean;
  /** How far above the lower edge it stands, where the sheet at rest leaves it another place. */
  bottom?: string;
  isRed?: boolean;
  onItineraire: () => void;
}

export const PauseItineraire = observer(({ paused, bottom, isRed = false, onItineraire }: Props) => (
  <div className={css.row} style={{ bottom }}>
    {paused && (
      <span className={css.pause} role="status">
        <CirclePause aria-hidden />
        {t('Pause')}
      </span>
    )}
    <button type="button" className={css.way} data-red={isRed} onClick={onItineraire}>
      <Navigation aria-hidden />
      {t('Itinéraire')}
    </button>
  </div>
));
