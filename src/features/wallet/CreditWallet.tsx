// The page on which the driver tops up the wallet.
import { Banknote, CirclePlus, CreditCard } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { siVisa } from 'simple-icons';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { TitledCard } from '../../ui/cards/TitledCard';
import { AmountField } from '../../ui/fields/AmountField';
import { Button } from '../../ui/fields/Button';
import { Column } from '../../ui/pages/Column';
import { Brand } from '../../ui/pages/Brand';
import { Foot } from '../../ui/pages/Foot';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { TopBar } from '../../ui/pages/TopBar';
import { CardSheet } from './CardSheet';
import css from './CreditWallet.module.css';
import { _CreditWalletState, MINIMUM } from './CreditWallet.state';
import money from './money.module.css';
import { NumberSheet } from './NumberSheet';
import type { Way } from './ways';

type Props = { state: _CreditWalletState };

const ways: Record<Way, [name: string, sign: ReactNode]> = {
  momo: ['MTN MoMo', 'MTN MoMo'],
  tmoney: ['T-Money', 'T-Money'],
  fedapay: ['FedaPay', 'FedaPay'],
  stripe: ['Visa', <Brand key="visa" path={siVisa.path} colour={`#${siVisa.hex}`} />],
};

const feeOf = (way: Way | undefined) => {
  if (way === 'stripe') return t('(*) 5% de frais de transaction ont été ajoutés au montant.');
  if (way === 'momo' || way === 'tmoney') return t('(*) 1.2% de frais de transaction ont été ajoutés au montant.');
  return undefined;
};

const Ways = observer(({ state }: Props) => {
  const fee = feeOf(state.way);
  return (
    <>
      <div className={css.ways}>
        {Object.entries(ways).map(([way, [name, sign]]) => (
          <button
            key={way}
            type="button"
            data-way={way}
            aria-label={name}
            aria-pressed={way === state.way}
            onClick={() => state.choose(way as Way)}
          >
            {sign}
          </button>
        ))}
      </div>
      {fee && <p className={css.fee}>{fee}</p>}
    </>
  );
});

export default observer(({ page }: ScreenProps<'CreditWallet'>) => {
  const state = useOwnState(_CreditWalletState, page);
  return (
    <>
      <main className={money.page}>
        <TopBar title={t('Recharge')} onBack={() => void nav.back()} />
        <Column>
          <TitledCard icon={CreditCard} title="Moyen de paiement">
            <Ways state={state} />
          </TitledCard>
          <TitledCard icon={Banknote} title="Montant à recharger">
            <AmountField
              amount={state.amount}
              label="Montant à recharger"
              hint={`Montant minimum ${MINIMUM} FCFA`}
              unit="F"
            >
              <p className={css.or}>OU</p>
            </AmountField>
          </TitledCard>
        </Column>
        <Foot>
          <Button wide onClick={state.begin}>
            <CirclePlus aria-hidden />
            Recharger
          </Button>
        </Foot>
      </main>
      {state.asksNumberFor && <NumberSheet confirm={state.confirmNumber} close={state.closeNumber} />}
      {state.card && <CardSheet state={state.card} />}
    </>
  );
});
