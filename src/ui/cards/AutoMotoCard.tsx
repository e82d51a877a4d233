// One of the driver's vehicles: what it is, whether it is verified, and what can be done with it.
import { CarFront, CarTaxiFront, CircleCheck, Fuel, Palette, Snowflake } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import type { AutoMoto } from '../../records/account';
import { Button } from '../fields/Button';
import css from './AutoMotoCard.module.css';
import { Picture } from './Picture';

interface Props {
  auto: AutoMoto;
  /** Makes it the vehicle that the driver takes rides with. */
  choose?: () => void;
  /** Further buttons, which stand before that. */
  children?: ReactNode;
}

export const AutoMotoCard = observer(({ auto, choose, children }: Props) => {
  const isChoosable = auto.autoMotoVerified && Boolean(auto.autoMotoPictureCode) && !auto.isVTC;
  return (
    <article className={css.card}>
      <div className={css.band}>
        <Picture address={auto.picture} alt="" placeholder={<CarFront aria-hidden />} />
        {auto.isVTC && (
          <span className={css.ride}>
            <CarTaxiFront aria-hidden />
            VTC
          </span>
        )}
      </div>
      <div className={css.about}>
        <h3>
          {[auto.autoMotoName, auto.autoMotoModel].filter(Boolean).join(' ')}
          {auto.autoMotoVerified && <CircleCheck aria-hidden />}
        </h3>
        <p>{auto.autoMotoImmatriculation}</p>
        <ul>
          <li>
            <Palette aria-hidden />
            {auto.autoMotoCouleur}
          </li>
          <li>
            <Fuel aria-hidden />
            {auto.autoMotoMotorisation}
          </li>
          <li>
            <Snowflake aria-hidden />
            {auto.aClimatisation ? 'Climatisé' : 'Non climatisé'}
          </li>
        </ul>
        {children}
        {choose && isChoosable && (
          <Button look="outline" wide onClick={choose}>
            Choisir le véhicule
          </Button>
        )}
      </div>
    </article>
  );
});
