// The page on which the driver has money paid out, and is told that the platform has heard it.
import { Wallet } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { TitledCard } from '../../ui/cards/TitledCard';
import { AmountField } from '../../ui/fields/AmountField';
import { Button } from '../../ui/fields/Button';
import { Column } from '../../ui/pages/Column';
import { Foot } from '../../ui/pages/Foot';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Success } from '../../ui/pages/Success';
import { TopBar } from '../../ui/pages/TopBar';
import css from './money.module.css';
import { _RetraitWalletState, MINIMUM } from './RetraitWallet.state';

const Form = observer(({ state }: { state: _RetraitWalletState }) => (
  <>
    <Column>
      <TitledCard icon={Wallet} title={t('Montant à retirer')}>
        <AmountField amount={state.amount} label={t('Montant à retirer')} hint="0" unit="FCFA" isUnitRepeated>
          <p className={css.note}>{t('Montant minimum : {minimum} FCFA', { minimum: MINIMUM })}</p>
        </AmountField>
      </TitledCard>
    </Column>
    <Foot>
      <Button wide onClick={() => void state.send()}>
        {t('Retirer')}
      </Button>
    </Foot>
  </>
));

export default observer(({ page }: ScreenProps<'RetraitWallet'>) => {
  const state = useOwnState(_RetraitWalletState, page);
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <TopBar title={t('Retrait')} onBack={() => void nav.back()} />
        {state.isTaken ? (
          <Success
            title={t('Félicitations')}
            text={t(
              'Nous avons bien reçu votre demande de retrait. Vous pouvez vous attendre à recevoir une réponse dans un bref délai',
            )}
          />
        ) : (
          <Form state={state} />
        )}
      </main>
    </ConnectionGuard>
  );
});
