// A carpool trip in full: when, where and for how much, who comes along, and what its driver can do about it.
import { ArrowRight, Ban, CircleCheck, FileText, MessageCircle, Percent, Share2, Users } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { buildPriceCovoiturage } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import type { Passager, Travel } from '../../../records/trip';
import { session } from '../../../services/session';
import { CarpoolCard, townAndPlace } from '../../../ui/cards/CarpoolCard';
import { TitledCard } from '../../../ui/cards/TitledCard';
import { TravelCardItemFull } from '../../../ui/cards/TravelCardItem';
import { Button } from '../../../ui/fields/Button';
import { useOwnState } from '../../../ui/pages/Frame';
import { CardsPage } from '../../../ui/pages/CardsPage';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { Empty } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { BarButton } from '../../../ui/pages/TopBar';
import { fullDate, nowInBenin } from '../questions/times';
import { DriverDetailsCard } from './DriverDetailsCard';
import { PersonRow } from './PersonRow';
import { Requests } from './Requests';
import css from './TrajetDetails.module.css';
import { _TrajetDetailsState } from './TrajetDetails.state';
import { confirmedOf, isFull, isSegment, requestsOf, savedCarbon, stageOf } from './trip-state';
import { TripVehicle } from './TripVehicle';

interface Props {
  state: _TrajetDetailsState;
  trip: Travel;
}

const Route = observer(({ state, trip }: Props) => {
  const { lieuDepart, lieuDeRencontreDepart, lieuArrivee, lieuDeRencontreArrivee } = trip;
  const carbon = savedCarbon(trip);
  const card = {
    label: isFull(trip) ? t('Complet') : t('Trajet'),
    onOpen: state.openRoute,
    children: (
      <p className={css.price}>
        <span>
          {t('Total prix par passager')}
          <b>{buildPriceCovoiturage(session.user?.id, trip.idConducteur, trip.prixPublie, trip.prix)}</b>
        </span>
        {carbon && <em>{`-${carbon}kg CO2`}</em>}
      </p>
    ),
  };
  if (!isSegment(trip)) return <CarpoolCard trip={trip} {...card} />;
  return (
    <TravelCardItemFull
      {...card}
      departPlace={trip.parentDepartLieu?.replaceAll(',', ' -')}
      arriveePlace={trip.parentArriveLieu?.replaceAll(',', ' -')}
      parentDateDepart={trip.parentDateDepart}
      parentDateArrive={trip.parentDateArrive}
      segmentPlaces={[
        townAndPlace(lieuDepart, lieuDeRencontreDepart),
        townAndPlace(lieuArrivee, lieuDeRencontreArrivee),
      ]}
      segmentDates={[trip.dateHeureDepart, trip.dateHeureArrive]}
    />
  );
});

const Promotion = observer(({ trip: { promo, prixpromo } }: { trip: Travel }) => {
  if (!promo || prixpromo === undefined) return null;
  const taux = promo.reduction ?? 0;
  return (
    <section className={css.promotion}>
      <p>
        <Percent aria-hidden />
        {t('Profitez de {taux} % de réduction sur ce trajet', { taux })}
        <em>{`-${taux}%`}</em>
      </p>
      <p>
        {t('Total à payer')}
        <b>{`${prixpromo} FCFA`}</b>
      </p>
    </section>
  );
});

const Passengers = observer(({ state, confirmed }: { state: _TrajetDetailsState; confirmed: Passager[] }) => (
  <TitledCard icon={Users} title={t('Passagers')}>
    {confirmed.slice(0, 2).map(({ id, idClient = 0, nbrPlaceReserve }) => (
      <PersonRow key={id} somebody={state.people.get(idClient)} seats={nbrPlaceReserve} />
    ))}
    {confirmed.length > 2 && (
      <Button look="text" wide onClick={state.openPassengers}>
        {t('Voir tous les passagers')}
        <ArrowRight aria-hidden />
      </Button>
    )}
  </TitledCard>
));

const Status = ({ icon: Icon, text }: { icon: LucideIcon; text: string }) => (
  <p className={css.status} role="status">
    <Icon aria-hidden />
    {text}
  </p>
);

const Actions = observer(({ state, trip }: Props) => {
  const stage = stageOf(trip, nowInBenin());
  if (stage === 'cancelled') return <Status icon={Ban} text={t('Trajet annulé')} />;
  if (stage === 'over') return <Status icon={CircleCheck} text={t('Trajet déjà effectué')} />;
  if (trip.idConducteur !== session.user?.id) return null;
  if (stage === 'booked') {
    return (
      <Button look="danger" wide onClick={() => void state.cancelTrip()}>
        {t('Annuler le trajet')}
      </Button>
    );
  }
  return (
    <div className={css.actions}>
      <Button onClick={state.edit}>{t('Modifier')}</Button>
      <Button look="danger" onClick={() => void state.deleteTrip()}>
        {t('Supprimer')}
      </Button>
    </div>
  );
});

const Trip = observer(({ state, trip }: Props) => {
  const isDriver = trip.idConducteur === session.user?.id;
  const { conducteur = {} } = trip;
  const [confirmed, requests] = [confirmedOf(trip), requestsOf(trip)];
  return (
    <>
      <h2 className={css.date}>{fullDate(trip.dateHeureDepart)}</h2>
      <Route state={state} trip={trip} />
      <Promotion trip={trip} />
      <DriverDetailsCard travel={trip} vip={state.driverVip} views={state.views} />
      {isDriver && trip.modeReservation === 'MANUEL' && requests.length > 0 && (
        <Requests state={state} requests={requests} />
      )}
      {state.isDriverReachable && (
        <Button wide onClick={() => void state.askDriver()}>
          <MessageCircle aria-hidden />
          {t('Poser une question')}
        </Button>
      )}
      {confirmed.length > 0 && <Passengers state={state} confirmed={confirmed} />}
      {conducteur.vehicule && (
        <TripVehicle
          key={conducteur.vehicule.id}
          vehicle={conducteur.vehicule}
          isVerified={conducteur.autoMotoVerified ?? false}
          vip={state.driverVip}
        />
      )}
      <Actions state={state} trip={trip} />
    </>
  );
});

export default observer(({ page }: ScreenProps<'TrajetDetails'>) => {
  const state = useOwnState(_TrajetDetailsState, page);
  const { trip, invoice } = state;
  return (
    <ConnectionGuard>
      <CardsPage
        title={t('Trajet')}
        end={
          trip && (
            <>
              <BarButton label={t('Partager le trajet')} icon={Share2} onClick={state.share} />
              {invoice && !invoice.hasFailed && (
                <BarButton
                  label={t('Ouvrir la facture')}
                  icon={FileText}
                  isComing={invoice.isComing}
                  onClick={() => void state.openInvoice()}
                />
              )}
            </>
          )
        }
      >
        {trip ? <Trip state={state} trip={trip} /> : <Empty text={t('Aucun trajet.')} />}
      </CardsPage>
    </ConnectionGuard>
  );
});
