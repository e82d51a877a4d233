// Confirms a top-up.
import { Wallet } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t, translation } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Success } from '../../ui/pages/Success';
import { TopBar } from '../../ui/pages/TopBar';
import css from './CreditWalletSuccess.module.css';

export default observer(({ page }: ScreenProps<'CreditWalletSuccess'>) => {
  const { amount } = page.needs;
  return (
    <main className={css.page}>
      <TopBar />
      <Success title={t('Félicitations')} text={t('Votre portefeuille a été rechargé de {amount} FCFA.', { amount })}>
        <p className={css.amount}>
          <Wallet aria-hidden />
          {amount.toLocaleString(translation.locale)} FCFA
        </p>
      </Success>
    </main>
  );
});
