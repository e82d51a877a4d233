// With what the driver of a carpool trip comes.
import { Armchair, BadgeCheck, CarFront, Snowflake } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { Reading } from '../../../flow/reading';
import { Translated } from '../../../flow/Translated';
import { t } from '../../../lib/translation';
import type { AutoMoto } from '../../../records/account';
import { Picture } from '../../../ui/cards/Picture';
import { useOwnState } from '../../../ui/pages/Frame';
import css from './TripVehicle.module.css';

interface Props {
  vehicle: AutoMoto;
  isVerified: boolean;
  vip: Reading<boolean> | undefined;
}

export const TripVehicle = observer(({ vehicle, isVerified, vip }: Props) => {
  const colour = useOwnState(Translated, vehicle.autoMotoCouleur ?? '');
  const { nombreSieges } = vehicle;
  return (
    <section className={css.card}>
      <div className={css.band}>
        <Picture
          address={isVerified ? vehicle.picture : undefined}
          alt=""
          before="ring"
          placeholder={<CarFront aria-hidden />}
        />
        {vip?.answer && (
          <span className={css.vip}>
            <BadgeCheck aria-hidden />
            VIP
          </span>
        )}
        <p>
          <span data-on={vehicle.aClimatisation}>
            <Snowflake aria-hidden />
            {vehicle.aClimatisation ? t('Climatisé') : t('Non-climatisé')}
          </span>
          {nombreSieges !== undefined && (
            <span data-on>
              <Armchair aria-label={t('Sièges')} />
              {nombreSieges}
            </span>
          )}
        </p>
      </div>
      <h2>{[vehicle.autoMotoName, vehicle.autoMotoModel].filter(Boolean).join(' ')}</h2>
      <p>{`${t('Couleur')}: ${colour.text}`}</p>
    </section>
  );
});
