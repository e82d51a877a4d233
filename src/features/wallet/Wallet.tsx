// The wallet: the balance, the ways to change it, and every line of it by day.
import {
  ArrowDown,
  ArrowUp,
  Banknote,
  CircleAlert,
  CircleCheck,
  CircleMinus,
  CirclePlus,
  Clock,
  RefreshCw,
} from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { fcfa } from '../../lib/formats';
import { t } from '../../lib/translation';
import { DayHeader } from '../../ui/cards/RecordsByDay';
import { Button } from '../../ui/fields/Button';
import { useOwnState } from '../../ui/pages/Frame';
import { LongList } from '../../ui/pages/LongList';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Empty, Loading } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Scroller } from '../../ui/pages/Scroller';
import { BarButton, TopBar } from '../../ui/pages/TopBar';
import { timeText } from './lines';
import type { Line } from './lines';
import css from './Wallet.module.css';
import { _WalletState } from './Wallet.state';

type Props = { state: _WalletState };

const states = {
  PAYER: { name: 'Payé', Icon: CircleCheck },
  ATTENTE: { name: 'En attente', Icon: Clock },
} as const;
const failed = { name: 'Échec', Icon: CircleAlert } as const;

const TransactionItem = ({ line: { statut = '', sens = '', sousType = '', montant = 0, date } }: { line: Line }) => {
  const { name, Icon } = states[statut as keyof typeof states] ?? failed;
  const isIncoming = sens === 'ENTREE';
  const Arrow = isIncoming ? ArrowDown : ArrowUp;
  return (
    <article className={css.line}>
      <span className={css.state} data-state={statut} role="img" aria-label={t(name)}>
        <Icon aria-hidden />
      </span>
      <h3>{sousType.toUpperCase()}</h3>
      <span className={css.direction} data-incoming={isIncoming}>
        <Arrow aria-hidden />
        {sens}
      </span>
      <time>{timeText(date)}</time>
      <strong>{fcfa(montant)}</strong>
    </article>
  );
};

const Lines = observer(({ state: { days } }: Props) => {
  if (!days.length) return <Empty text={t('Aucune transaction')} />;
  const rows = days.flatMap(day => day.map((line, index) => ({ line, isFirst: index === 0 })));
  return (
    <Scroller className={css.lines}>
      <LongList items={rows} height={90}>
        {({ line, isFirst }, index) => (
          <div key={index}>
            {isFirst && <DayHeader date={line.date} />}
            <TransactionItem line={line} />
          </div>
        )}
      </LongList>
    </Scroller>
  );
});

const Content = observer(({ state }: Props) => {
  const { wallet, reading } = state;
  if (reading.isComing) return <Loading />;
  if (!wallet) return <Empty text={t('Une erreur est survenue. Veuillez réessayer.')} />;
  return (
    <>
      <section className={css.balance} aria-label={t('Solde')}>
        <p>{t('Solde')}</p>
        <strong>
          {wallet.solde} <small>fcfa</small>
        </strong>
        <span>
          <Banknote aria-hidden />
        </span>
      </section>
      <div className={css.ways}>
        <Button onClick={() => void state.topUp()}>
          <CirclePlus aria-hidden />
          {t('Recharger')}
        </Button>
        <Button look="outline" onClick={() => void state.withdraw()}>
          <CircleMinus aria-hidden />
          {t('Retirer')}
        </Button>
      </div>
      <Lines state={state} />
    </>
  );
});

export default observer(({ page }: ScreenProps<'Wallet'>) => {
  const state = useOwnState(_WalletState, page);
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <TopBar title={t('Portefeuille')}>
          {!state.reading.isComing && <BarButton label={t('Actualiser')} icon={RefreshCw} onClick={state.reload} />}
        </TopBar>
        <Content state={state} />
      </main>
    </ConnectionGuard>
  );
});
