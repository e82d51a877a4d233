// What the platform has transferred to the driver, one day at a time.
import { CircleAlert, Clock, Info } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { CSSProperties } from 'react';
import { t, translation } from '../../lib/translation';
import type { TransactionRemboursement } from '../../records/money';
import { Blocks } from '../../ui/cards/Blocks';
import { HistoryByDay } from '../../ui/cards/HistoryByDay';
import { Retry } from '../../ui/fields/Retry';
import { useOwnState } from '../../ui/pages/Frame';
import { Empty } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import css from './HistoriqueRemboursements.module.css';
import { _HistoriqueRemboursementsState } from './HistoriqueRemboursements.state';
import { formatAmount, formatShortDate, formatStatus, getStatusColor } from './transfers';

interface Props {
  transfer: TransactionRemboursement;
  index: number;
}
const Transfer = observer(({ transfer, index }: Props) => {
  const { categorie, dateVirement, montant, statut, typeVirement } = transfer;
  const date = formatShortDate(dateVirement);
  return (
    <article
      className={css.transfer}
      data-colour={getStatusColor(statut)}
      style={{ '--index': Math.min(index, 8) } as CSSProperties}
    >
      <h3>{categorie ? translation.find(categorie) : t('Remboursement')}</h3>
      {date && (
        <time>
          <Clock aria-hidden />
          {date}
        </time>
      )}
      <strong>
        {formatAmount(montant)} <small>FCFA</small>
      </strong>
      <span className={css.status}>{formatStatus(statut)}</span>
      {typeVirement && (
        <p>
          <Info aria-hidden />
          {typeVirement}
        </p>
      )}
    </article>
  );
});

export default observer(({ page }: ScreenProps<'HistoriqueRemboursements'>) => {
  const state = useOwnState(_HistoriqueRemboursementsState, page);
  return (
    <HistoryByDay
      history={state.history}
      coming={<Blocks heights={[150, 80, 150, 80, 150, 80]} />}
      failed={
        <div className={css.failed} role="alert">
          <CircleAlert aria-hidden />
          <h2>{t('Une erreur est survenue')}</h2>
          <p>{t('Veuillez réessayer')}</p>
          <Retry onClick={() => void state.history.load()} />
        </div>
      }
      pulls={!state.isEmpty}
    >
      {transfers =>
        transfers.length ? (
          transfers.map((transfer, index) => <Transfer key={transfer.id ?? index} transfer={transfer} index={index} />)
        ) : (
          <Empty title={t('Aucun remboursement')} text={t("Aucun remboursement n'a été trouvé pour cette date")} />
        )
      }
    </HistoryByDay>
  );
});
