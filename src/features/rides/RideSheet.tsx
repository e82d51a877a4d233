// What the sheet of the ride in progress tells: the times that are paid, the vehicle and the way, the money.
import { CalendarClock, CarTaxiFront, Hourglass, MapPin, Timer } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { departureText, formatTime } from '../../lib/formats';
import { t } from '../../lib/translation';
import { getMoyensLaunch } from '../../lib/vehicles';
import { Person } from '../../ui/cards/Person';
import { VehiclePicture } from '../../ui/cards/VehiclePicture';
import { AttenteCountdownTimer } from './AttenteCountdownTimer';
import type { _DetailsCoursesState } from './DetailsCourses.state';
import paid from './PaidTime.module.css';
import { PauseCounter } from './PauseCounter';
import { priceOf } from './price';
import css from './RideSheet.module.css';

type Props = { state: _DetailsCoursesState };

const Waiting = observer(({ state: { follower, travelRequest } }: Props) => {
  const { statut, debutAttente, prix_attente } = travelRequest;
  const isOver = statut === 'TERMINEE';
  return (
    <p className={paid.line}>
      <Hourglass aria-hidden />
      {t('Attente :')}
      <b>
        {isOver ? (
          formatTime(travelRequest.duree_attente)
        ) : debutAttente ? (
          <AttenteCountdownTimer follower={follower} />
        ) : (
          '00 : 00 : 00'
        )}
      </b>
      <em>+ {prix_attente} F</em>
    </p>
  );
});

/** Alone, since it changes every second. */
const Duration = observer(({ state }: Props) => state.duration);

const Way = observer(({ state }: Props) => {
  const { travelRequest: ride, showsPrice } = state;
  return (
    <div className={css.way}>
      <span className={css.vehicle}>
        <VehiclePicture kind={ride.moyenTransport} />
      </span>
      <div>
        <strong>{getMoyensLaunch(ride.moyenTransport).toUpperCase()}</strong>
        <p>
          <CarTaxiFront aria-hidden />
          HLP : {ride.distanceIncitation.toFixed(2)} Km
        </p>
        <p>
          <MapPin aria-hidden />
          {ride.distance.toFixed(2)} Km
        </p>
      </div>
      <div>
        {showsPrice && (
          <b className={css.duration}>
            <Timer aria-hidden />
            <Duration state={state} />
          </b>
        )}
        <p>
          <CalendarClock aria-hidden />
          <span>{departureText(ride.planifier, ride.heure_depart_choisie)}</span>
        </p>
      </div>
    </div>
  );
});

const Money = observer(({ state }: Props) => {
  const { travelRequest: ride, showsPrice } = state;
  const { price, before } = priceOf(ride);
  return (
    <div className={css.money}>
      <div>
        <span>{showsPrice ? t('Coût client') : t('Durée course')}</span>
        {showsPrice ? (
          <b>
            {before !== undefined && <s>{before} FCFA</s>} {price} FCFA
          </b>
        ) : (
          <b>
            <Duration state={state} />
          </b>
        )}
      </div>
      <div>
        <span>{t('Paiement')}</span>
        <em>{ride.paiementLiquid ? t('En espèces') : t('Portefeuille')}</em>
      </div>
    </div>
  );
});

const Passenger = observer(({ state }: Props) => {
  const { conducteur, passager, pour_autrui: isForSomebodyElse, indicatifTel, tel } = state.travelRequest;
  if (!conducteur || !passager) return null;
  return (
    <Person
      person={passager}
      picture={passager.pictureVerified ? passager.profile : undefined}
      phone={isForSomebodyElse ? { indicatifTel, tel } : passager}
    />
  );
});

export const RideSheet = observer(({ state }: Props) => (
  <div className={css.sheet}>
    <div>
      <Waiting state={state} />
      <PauseCounter ride={state.travelRequest} />
    </div>
    <Way state={state} />
    <Money state={state} />
    <Passenger state={state} />
  </div>
));
