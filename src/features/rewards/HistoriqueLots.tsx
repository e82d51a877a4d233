// The prizes that the driver has taken for points, by day, and whether they have been handed over.
import { observer } from 'mobx-react-lite';
import { lotGamificationcontroller } from '../../holders/LotGamificationcontroller';
import { t } from '../../lib/translation';
import type { HistoriqueLotGamification } from '../../records/statistics';
import { Blocks } from '../../ui/cards/Blocks';
import { RecordsByDay } from '../../ui/cards/RecordsByDay';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Empty } from '../../ui/pages/Outcome';
import { CustomProductImageHeader } from './CustomProductImageHeader';
import css from './HistoriqueLots.module.css';
import { PagedPage } from './PagedPage';

const LABELS: Record<string, string> = { RECEIVED: 'Validé', CANCELED: 'Annulé' };

const LotItem = ({
  exchange: { lot, pointsUtilises, statutRecuperation = '' },
}: {
  exchange: HistoriqueLotGamification;
}) => (
  <article className={css.lot}>
    <CustomProductImageHeader imageUrl={lot?.image} className={css.picture} />
    <div>
      {lot?.libelle && <h3>{lot.libelle}</h3>}
      {pointsUtilises !== undefined && <b>{String(pointsUtilises)} point.s</b>}
      <span data-state={statutRecuperation}>{LABELS[statutRecuperation] ?? 'En attente'}</span>
    </div>
  </article>
);

export default observer(() => (
  <ConnectionGuard>
    <PagedPage
      title={t('Historique des lots')}
      list={lotGamificationcontroller.historiqueForLotGamifications}
      coming={<Blocks heights={Array.from({ length: 10 }, () => 110)} />}
      empty={<Empty title={t('Aucun lot disponible.')} text={t('Vos lots apparaîtront ici')} />}
    >
      {exchanges => (
        <RecordsByDay records={exchanges} dateOf={({ dateEchange }) => dateEchange} isNewestFirst>
          {exchange => <LotItem key={exchanges.indexOf(exchange)} exchange={exchange} />}
        </RecordsByDay>
      )}
    </PagedPage>
  </ConnectionGuard>
));
