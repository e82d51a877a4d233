// The page around a payment vendor's checkout.
import { CircleCheck, ExternalLink, Info } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import type { ScreenProps } from '../../ui/pages/Pages';
import css from './Fedapay.module.css';
import { FedapayState } from './Fedapay.state';

/** The vendor works with its own scripts and cookies, and never leads the app itself away. */
const ALLOWED = 'allow-scripts allow-forms allow-same-origin allow-popups';

export default observer(({ page }: ScreenProps<'Fedapay'>) => {
  const state = useOwnState(FedapayState, page);
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <header>
          <h1>{t('Paiement Sécurisé')}</h1>
          <button type="button" aria-label={t('Informations')} onClick={state.explain}>
            <Info aria-hidden />
          </button>
        </header>
        <div className={css.checkout}>
          <iframe src={page.needs.url} title={t('Paiement Sécurisé')} sandbox={ALLOWED} onLoad={state.loaded} />
          {state.isLoading && (
            <p role="progressbar">
              <strong>{t('Préparation de votre paiement...')}</strong>
              {t('Veuillez patienter')}
            </p>
          )}
        </div>
        <footer>
          <Button look="text" onClick={state.openOutside}>
            <ExternalLink aria-hidden />
            {t('Ouvrir dans le navigateur')}
          </Button>
          <p>{t('Veuillez patienter quelques instants avant la confirmation du paiement.')}</p>
          <Button wide onClick={state.close}>
            {t('Retour au portefeuille')}
            <CircleCheck aria-hidden />
          </Button>
        </footer>
      </main>
    </ConnectionGuard>
  );
});
