// Stands in for a screen whose file could not be fetched.
import { WifiOff } from 'lucide-react';
import { t } from '../../lib/translation';
import { Button } from '../fields/Button';
import { Retry } from '../fields/Retry';
import { Logo } from './Logo';
import css from './LoadFailed.module.css';

export const LoadFailed = ({ retry }: { retry: () => void }) => (
  <div className={css.failed}>
    <WifiOff size={56} />
    <p>{t("Cet écran n'a pas pu être chargé. Vérifiez votre connexion.")}</p>
    <Retry onClick={retry} />
  </div>
);

/** It comes with the newer version of the app, for which the driver is not free yet. */
export const NotYet = ({ leave }: { leave: () => void }) => (
  <div className={css.failed}>
    <Logo className={css.logo} />
    <p>{t("Cet écran s'ouvrira avec la nouvelle version de Kavindo, dès que vous serez libre à l'accueil.")}</p>
    <Button onClick={leave}>{t('Retour')}</Button>
  </div>
);
