// What a ride offer brings and asks: the way to the passenger first, then the ride, its price and the passenger.
import { BadgeCheck, Banknote, CalendarClock, CarTaxiFront, Plus, Route, UserRound } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { departureText, shortName } from '../../lib/formats';
import { t } from '../../lib/translation';
import { getMoyensLaunch } from '../../lib/vehicles';
import type { User } from '../../records/account';
import type { OfferData } from '../../records/offer';
import type { DemandeCourse } from '../../records/ride';
import { Picture } from '../../ui/cards/Picture';
import { VehiclePicture } from '../../ui/cards/VehiclePicture';
import css from './OfferSheet.module.css';

const Approach = ({ offer: { distanceHLP, montantHLP } }: { offer: OfferData }) => (
  <section className={css.approach}>
    <h2>
      <CarTaxiFront aria-hidden />
      {t('HLP (Distance ramassage)')}
      <span>
        <Plus aria-hidden />
        {t('BONUS')}
      </span>
    </h2>
    <dl>
      <div>
        <Route aria-hidden />
        <dt>{t('Distance HLP')}</dt>
        <dd>{distanceHLP || '–'} Km</dd>
      </div>
      <div>
        <Plus aria-hidden />
        <dt>{t('Incitation HLP')}</dt>
        <dd>{montantHLP || '–'} xof</dd>
      </div>
    </dl>
  </section>
);

const Trip = ({ ride }: { ride: DemandeCourse }) => (
  <div className={css.trip}>
    <span className={css.vehicle}>
      <VehiclePicture kind={ride.moyenTransport} />
    </span>
    <div>
      <strong>{getMoyensLaunch(ride.moyenTransport).toUpperCase()}</strong>
      <p>
        <Route aria-hidden />
        {ride.distance.toFixed(2)} Km
      </p>
      <p>
        <CalendarClock aria-hidden />
        {departureText(ride.planifier, ride.heure_depart_choisie?.toLocal())}
      </p>
    </div>
  </div>
);

const Price = ({ ride: { paiementLiquid, prixFinal, prixConducteur } }: { ride: DemandeCourse }) => (
  <div className={css.price}>
    <div>
      <span>
        <Banknote aria-hidden />
        {t('Coût')}
      </span>
      <b>
        {paiementLiquid ? prixFinal : prixConducteur} <small>FCFA</small>
      </b>
    </div>
    <div>
      <span>{t('Paiement')}</span>
      <em>{paiementLiquid ? t('En espèces') : t('Portefeuille')}</em>
    </div>
  </div>
);

const Passenger = ({ user }: { user: User }) => (
  <div className={css.passenger}>
    <Picture
      className={css.photo}
      address={user.pictureVerified ? user.profile : undefined}
      alt=""
      placeholder={
        <span className={css.photo}>
          <UserRound aria-hidden />
        </span>
      }
    />
    <b>{shortName(user.firstname, user.lastname)}</b>
    {user.userValidated && <BadgeCheck aria-label={t('Identité vérifiée')} />}
  </div>
);

export const OfferSheet = observer(({ ride, offer }: { ride: DemandeCourse; offer: OfferData }) => (
  <div className={css.sheet}>
    <Approach offer={offer} />
    <Trip ride={ride} />
    <Price ride={ride} />
    {ride.passager && <Passenger user={ride.passager} />}
  </div>
));
