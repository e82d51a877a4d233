// The card of a vehicle that the driver may choose for a carpool trip; whoever shows it adds the tap.
import { BadgeCheck, CarFront, Hash, Snowflake } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import type { AutoMoto } from '../../../records/account';
import { Picture } from '../../../ui/cards/Picture';
import css from './CovoAutoMotoCard.module.css';

const Feature = ({ icon: Icon, text }: { icon: LucideIcon; text: string }) => (
  <span className={css.feature}>
    <Icon aria-hidden />
    {text}
  </span>
);

export const CovoAutoMotoCard = observer(({ auto }: { auto: AutoMoto }) => (
  <article className={css.card}>
    <div className={css.band}>
      <Picture address={auto.picture} alt="" before="placeholder" placeholder={<CarFront aria-hidden />} />
      {auto.autoMotoVerified && (
        <span className={css.verified}>
          <BadgeCheck aria-hidden />
          {t('Vérifié')}
        </span>
      )}
    </div>
    <div className={css.about}>
      <p>
        <strong>{auto.autoMotoName}</strong>
        {auto.autoMotoModel}
      </p>
      <span>{`${auto.nombreSieges ?? 0} ${t('sièges')}`}</span>
    </div>
    <div className={css.features}>
      <Feature icon={Hash} text={auto.autoMotoImmatriculation ?? ''} />
      <Feature icon={Snowflake} text={auto.aClimatisation ? t('Climatisé') : t('Non climatisé')} />
    </div>
  </article>
));
