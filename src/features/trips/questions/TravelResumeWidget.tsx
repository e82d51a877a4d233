// Sums the trip up as passengers will see it, before it goes to the platform.
import { Armchair, CalendarDays, Car, Palette, Snowflake, Star, Ticket, UserRound, Users, Zap } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { Translated } from '../../../flow/Translated';
import { couperTexteAvecTailleMax, realText } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import type { AutoMoto } from '../../../records/account';
import type { Travel } from '../../../records/trip';
import { session } from '../../../services/session';
import { townAndPlace } from '../../../ui/cards/CarpoolCard';
import { IconTile } from '../../../ui/cards/IconTile';
import { Picture } from '../../../ui/cards/Picture';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { useOwnState } from '../../../ui/pages/Frame';
import { QuestionFrame } from './QuestionFrame';
import { fullDate } from './times';
import css from './TravelResumeWidget.module.css';
import type { QuestionProps } from './Wizard';

const LONGEST_NAME = 20;

const Driver = observer(({ travel, cut }: { travel: Partial<Travel>; cut: string }) => {
  const { firstname = '', rating } = session.user ?? {};
  const isAuto = travel.modeReservation === 'AUTO';
  return (
    <section className={css.driver}>
      <Picture
        className={css.photo}
        address="/me/avatar"
        alt=""
        placeholder={<UserRound className={css.photo} aria-hidden />}
      />
      <div>
        <h2>{couperTexteAvecTailleMax(firstname, LONGEST_NAME) + (firstname.length > LONGEST_NAME ? cut : '')}</h2>
        <p className={css.rating}>
          <Star aria-hidden />
          {`${rating === undefined ? 0 : realText(rating)}/5`}
        </p>
      </div>
      <p className={css.pill}>
        <Users aria-label={t('Nombre de sièges disponibles')} />
        {travel.nombrePlace}
      </p>
      <p className={css.pill}>
        <Zap aria-hidden />
        {isAuto ? t('Auto') : t('Manuel')}
      </p>
    </section>
  );
});

const Feature = ({ icon, name, value }: { icon: LucideIcon; name: string; value: string }) => (
  <div>
    <IconTile icon={icon} size={38} />
    <dt>{name}</dt>
    <dd>{value}</dd>
  </div>
);

const Vehicle = observer(({ vehicle }: { vehicle: AutoMoto }) => {
  const colour = useOwnState(Translated, vehicle.autoMotoCouleur ?? '--');
  return (
    <section className={css.vehicle}>
      <div className={css.band}>
        <Picture address={vehicle.picture} alt="" placeholder={<Car aria-hidden />} />
      </div>
      <h2>
        <Car aria-hidden />
        {[vehicle.autoMotoName, vehicle.autoMotoModel].filter(Boolean).join(' ')}
      </h2>
      <dl>
        <Feature icon={Snowflake} name={t('Climatisation')} value={vehicle.aClimatisation ? t('Oui') : t('Non')} />
        <Feature icon={Armchair} name={t('Sièges')} value={String(vehicle.nombreSieges ?? '--')} />
        <Feature icon={Ticket} name={t('Immatriculation')} value={vehicle.autoMotoImmatriculation ?? 'N/D'} />
        <Feature icon={Palette} name={t('Couleur')} value={colour.text} />
      </dl>
    </section>
  );
});

interface Props extends QuestionProps {
  title: string;
  /** What sends it. */
  button: ReactNode;
  /** Stands at the end of a name that is too long. */
  cut?: string;
}

export const TravelResumeWidget = observer(({ wizard, title, button, cut = '' }: Props) => {
  const { travel, vehicle } = wizard.trip;
  return (
    <QuestionFrame title={title} foot={button}>
      <p className={css.date}>
        <CalendarDays aria-hidden />
        <span>
          {t('Date du trajet')}
          <b>{fullDate(travel.dateHeureDepart)}</b>
        </span>
      </p>
      <TravelCardItem
        label={t('Covoiturage')}
        departPlace={townAndPlace(travel.lieuDepart, travel.lieuDeRencontreDepart)}
        arriveePlace={townAndPlace(travel.lieuArrivee, travel.lieuDeRencontreArrivee)}
        departDate={travel.dateHeureDepart}
        arriveeDate={travel.dateHeureArrive}
      >
        <p className={css.price}>
          {t('Prix total par passager')}
          <b>{`${travel.prixPublie} FCFA`}</b>
        </p>
      </TravelCardItem>
      <Driver travel={travel} cut={cut} />
      {vehicle && <Vehicle vehicle={vehicle} />}
    </QuestionFrame>
  );
});
