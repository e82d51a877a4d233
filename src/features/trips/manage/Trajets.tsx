// The driver's carpool trips, one day at a time, below the alerts that they have set.
import { CircleCheck } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { buildPriceCovoiturage } from '../../../lib/formats';
import type { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import type { Alert, Travel } from '../../../records/trip';
import { session } from '../../../services/session';
import { CarpoolCard } from '../../../ui/cards/CarpoolCard';
import { HistoryByDay } from '../../../ui/cards/HistoryByDay';
import { newestFirst } from '../../../ui/cards/RecordsByDay';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { useOwnState } from '../../../ui/pages/Frame';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { Empty, Failed } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import css from './Trajets.module.css';
import { _TrajetsState, deletedText } from './Trajets.state';

const dateOf = ({ dateHeureDepart }: { dateHeureDepart: Stamp }) => dateHeureDepart;

const Deletion = observer(({ state: { isDeletionShown } }: { state: _TrajetsState }) => (
  <p className={css.deletion} role="status" data-shown={isDeletionShown}>
    {isDeletionShown && (
      <>
        <CircleCheck aria-hidden />
        {deletedText()}
      </>
    )}
  </p>
));

export default observer(({ page }: ScreenProps<'Trajets'>) => {
  const state = useOwnState(_TrajetsState, page);
  const alertCard = (alert: Alert) => (
    <TravelCardItem
      key={`alert ${alert.id}`}
      label={t('Alerte')}
      departPlace={alert.lieuDepart?.nom}
      arriveePlace={alert.lieuArrivee?.nom}
    >
      <GlowingCommandButton look="danger" onClick={() => void state.deleteAlert(alert)}>
        {t('Supprimer')}
      </GlowingCommandButton>
    </TravelCardItem>
  );
  const tripCard = (trip: Travel) => (
    <CarpoolCard
      key={`trip ${trip.id}`}
      trip={trip}
      label={buildPriceCovoiturage(session.user?.id, trip.idConducteur, trip.prixPublie, trip.prix)}
      onOpen={() => void state.open(trip)}
    />
  );
  return (
    <ConnectionGuard>
      <HistoryByDay
        history={state.history}
        failed={
          <Failed
            hasSign
            text={t('Une erreur est survenue')}
            again={t('Réessayer')}
            retry={() => void state.history.load()}
          />
        }
        pulls={!state.isEmpty}
        note={<Deletion state={state} />}
      >
        {({ trips, alerts }) => (
          <>
            {alerts.length > 0 && (
              <>
                <h2 className={css.title}>{t('Mes alertes')}</h2>
                {newestFirst(alerts, dateOf).map(alertCard)}
                <hr className={css.line} />
              </>
            )}
            {trips.length > 0 ? (
              <>
                <h2 className={css.title}>{t('Mes trajets')}</h2>
                {newestFirst(trips, dateOf).map(tripCard)}
              </>
            ) : (
              <Empty
                title={alerts.length > 0 ? t('Aucun trajet pour cette date') : t('Aucun trajet.')}
                text={t('Aucun trajet correspondant à cette date')}
              />
            )}
          </>
        )}
      </HistoryByDay>
    </ConnectionGuard>
  );
});
