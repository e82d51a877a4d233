// Says that there is no network: in place of a screen that is of no use without one, or on a strip above any other.
import { WifiOff } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, type ReactNode } from 'react';
import { showMessage } from '../../flow/messages';
import { checkInternetProvider } from '../../holders/CheckInternetProvider';
import { t } from '../../lib/translation';
import { Retry } from '../fields/Retry';
import css from './NoConnection.module.css';

function retry() {
  checkInternetProvider.checkConnection();
  if (!checkInternetProvider.isConnected) void showMessage(t('Connexion internet non disponible...'), 'error');
}

const NoConnection = observer(() => (
  <div className={css.page}>
    <svg className={css.picture} viewBox="0 0 260 250" aria-hidden>
      <circle cx="130" cy="128" r="112" fill="#e5f4eb" />
      <g className={css.waves}>
        <path d="M110 156a28 28 0 0 1 40 0" />
        <path d="M86 132a62 62 0 0 1 88 0" />
        <path d="M62 108a96 96 0 0 1 136 0" />
      </g>
      <circle cx="130" cy="180" r="11" fill="#00983a" />
      <circle cx="186" cy="178" r="24" fill="#be1622" stroke="#e5f4eb" strokeWidth="7" />
      <path d="m178 170 16 16m0-16-16 16" stroke="#fff" strokeWidth="6" strokeLinecap="round" />
    </svg>
    <p>{t('Connexion internet non disponible...')}</p>
    <Retry onClick={retry} />
  </div>
));

interface Guarded {
  /** Whether the content is of use without a network, too. */
  stays?: boolean;
  children: ReactNode;
}

/** Hides its content while the phone has no network: what was typed, chosen and scrolled there is kept. */
export const ConnectionGuard = observer(({ stays = false, children }: Guarded) => {
  useEffect(() => checkInternetProvider.CheckUserConnectionLive(), []);
  const isShown = stays || checkInternetProvider.isConnected;
  return (
    <div className={css.guard}>
      <div className={css.content} inert={!isShown}>
        {children}
      </div>
      {!isShown && <NoConnection />}
    </div>
  );
});

/** Over the upper edge of a screen that goes on without a network; what stands there keeps clear of it by `--strip`. */
export const ConnectionStrip = observer(({ isGone }: { isGone: boolean }) =>
  !isGone ? null : (
    <p className={css.strip} role="status">
      <WifiOff aria-hidden />
      {t('Connexion internet non disponible...')}
    </p>
  ),
);
