// Warns a driver whose phone would keep ride offers silent; any touch ends that, and with it the hint.
import { BellOff } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useRef, useSyncExternalStore } from 'react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { sound } from '../../phone/sound';
import { session } from '../../services/session';
import css from './SilentHint.module.css';
import { useFreePlace } from './useFreePlace';

function Hint() {
  const hint = useRef<HTMLDivElement>(null);
  useFreePlace(hint);
  return (
    <div ref={hint} className={css.hint} role="status">
      <BellOff aria-hidden />
      {t('Touchez l’écran pour activer la sonnerie')}
    </div>
  );
}

export const SilentHint = observer(() => {
  const isAllowed = useSyncExternalStore(sound.watch, sound.allowed);
  // Nothing may lie on the answers to an offer, which the driver sees already.
  if (isAllowed !== false || !session.signedIn || nav.shows('ShowCourseAppLaunch')) return null;
  return <Hint />;
});
