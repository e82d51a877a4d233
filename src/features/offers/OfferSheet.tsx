// What a ride offer brings and asks: the money first, then the way, the vehicle, the pickup bonus and the passenger.
import { BadgeCheck, CalendarClock, CarTaxiFront, Plus, Route, UserRound } from 'lucide-react';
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

const Price = ({ ride: { paiementLiquid, prixFinal, prixConducteur } }: { ride: DemandeCourse }) => (
  <div className={css.price}>
    <div>
      <span>{t('Coût')}</span>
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

const Trip = ({ ride }: { ride: DemandeCourse }) => (
  <div className={css.trip}>
    <span className={css.vehicle}>
      <VehiclePicture kind={ride.moyenTransport} />
    </span>
    <div>
      <strong>{getMoyensLaunch(ride.moyenTransport).toUpperCase()}</strong>
      {ride.typeCourse === 'HORAIRE' && <em>{t("Course à l'heure")}</em>}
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
    <Price ride={ride} />
    <Trip ride={ride} />
    <Approach offer={offer} />
    {ride.passager && <Passenger user={ride.passager} />}
  </div>
));
