// The reservations of the driver's vehicles, one day at a time.
import { Calendar, MapPin, Star, Wallet } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { fullDay } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { OwnerReservation } from '../../records/rental';
import { HistoryByDay } from '../../ui/cards/HistoryByDay';
import { Badge, Features, VehicleCard } from '../../ui/cards/VehicleCard';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Empty } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Spinner } from '../../ui/pages/Spinner';
import css from './HistoriquesLocation.module.css';
import { _HistoriquesLocationState, agencyOf } from './HistoriquesLocation.state';

interface Props {
  state: _HistoriquesLocationState;
  reservation: OwnerReservation;
}

const LocationItem = observer(({ state, reservation }: Props) => {
  const { vehicule, fraisReservation, dateDepart, dateRetour } = reservation;
  const agency = agencyOf(vehicule);
  const rating = state.ratingOf(vehicule);
  if (rating === undefined) {
    return (
      <div className={css.coming}>
        <Spinner size={30} />
      </div>
    );
  }
  return (
    <VehicleCard
      picture={vehicule.vehiculePicture[0]}
      title={agency ? String(agency.designation ?? '') : `${vehicule.marque ?? ''}, ${vehicule.model ?? ''}`}
      onOpen={() => state.open(reservation)}
      badges={
        <>
          <i />
          <Badge icon={Calendar}>{t('Location')}</Badge>
        </>
      }
    >
      <div className={css.price}>
        <Wallet aria-hidden />
        <p>
          {t('Prix total')}
          <b>{fraisReservation} FCFA</b>
        </p>
        <span>
          <Star aria-hidden />
          {rating}
        </span>
      </div>
      <Features
        of={[
          [MapPin, vehicule.lieu?.nom ?? ''],
          [Calendar, `${fullDay(dateDepart)} - ${fullDay(dateRetour)}`],
        ]}
      />
    </VehicleCard>
  );
});

export default function HistoriquesLocation({ page }: ScreenProps<'HistoriquesLocation'>) {
  const state = useOwnState(_HistoriquesLocationState, page);
  return (
    <ConnectionGuard>
      <HistoryByDay history={state.history}>
        {reservations =>
          reservations.length ? (
            reservations.map((reservation, index) => (
              <LocationItem key={reservation.id ?? `at ${index}`} state={state} reservation={reservation} />
            ))
          ) : (
            <Empty text={t('Aucune location trouvée.')} />
          )
        }
      </HistoryByDay>
    </ConnectionGuard>
  );
}
