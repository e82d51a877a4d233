// Reminds the driver of a low balance, and leads to the wallet.
import { Plus } from 'lucide-react';
import { fcfa } from '../../lib/formats';
import { t } from '../../lib/translation';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { Button } from '../../ui/fields/Button';
import type { Checks } from './checks';
import css from './WalletSheet.module.css';

export const WalletSheet = ({ checks, balance }: { checks: Checks; balance: number }) => (
  <BottomSheet fixed outside className={css.sheet} label={t('Portefeuille')} onClose={checks.closeReminder}>
    <div className={css.wallet}>
      <span>{t('Portefeuille')}</span>
      <strong>{fcfa(balance)}</strong>
      <button type="button" onClick={checks.openWallet}>
        <Plus aria-hidden />
        {t('Recharger')}
      </button>
    </div>
    <div className={css.panel}>
      <h2>{t('ℹ️ Information')}</h2>
      <p>
        {t(
          '✨ Pour continuer à pleinement profiter de nos services, nous vous suggérons de bien vouloir recharger votre portefeuille 💳😊.',
        )}
      </p>
      <div className={css.ways}>
        {balance >= 0 && (
          <Button look="outline" onClick={checks.putOff}>
            {t('Plus tard')}
          </Button>
        )}
        <Button wide onClick={checks.credit}>
          {t('Créditer')}
        </Button>
      </div>
    </div>
  </BottomSheet>
);
