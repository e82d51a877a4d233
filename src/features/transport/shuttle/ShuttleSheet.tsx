// What an airport ride is, what it pays, and who the customer is.
import { Banknote, CalendarClock, Users } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { fullDay, twoDigits } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { getMoyensLaunch } from '../../../lib/vehicles';
import type { AeroportTravel } from '../../../records/shuttle';
import { Person } from '../../../ui/cards/Person';
import { VehiclePicture } from '../../../ui/cards/VehiclePicture';
import css from './ShuttleSheet.module.css';

export const ShuttleSheet = observer(({ ride }: { ride: AeroportTravel }) => {
  const { moyenTransport = '', nbrSieges = 0, prix_conducteur = 0, conducteur, passager } = ride;
  const departure = ride.dateheure_depart_choisie?.toLocal();
  return (
    <div className={css.sheet}>
      <div className={css.ride}>
        <span className={css.vehicle}>
          <VehiclePicture kind={moyenTransport} />
        </span>
        <div>
          <strong>{getMoyensLaunch(moyenTransport).toUpperCase()}</strong>
          <p>
            <Users aria-hidden />
            {twoDigits(nbrSieges)}
          </p>
          {departure && (
            <p>
              <CalendarClock aria-hidden />
              {fullDay(departure)} {t('à')} {departure.toTime()}
            </p>
          )}
        </div>
      </div>
      <p className={css.price}>
        <Banknote aria-hidden />
        {t('Coût client')}
        <b>{prix_conducteur} FCFA</b>
      </p>
      {conducteur && passager && <Person person={passager} picture={passager.profile} />}
    </div>
  );
});
