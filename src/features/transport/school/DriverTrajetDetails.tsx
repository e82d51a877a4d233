// A school trip that is driven: the children on the map, and below it what each of them needs next.
import { Baby, Banknote, Clock, Shapes } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { fcfa, fullDay, twoDigits } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { BackButton } from '../../../ui/map/BackButton';
import { Foot } from '../../../ui/pages/Foot';
import { useOwnState } from '../../../ui/pages/Frame';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { RestingSheet } from '../../../ui/pages/RestingSheet';
import css from './DriverTrajetDetails.module.css';
import { DriverTrajetcontroller } from './DriverTrajetcontroller';
import { MapForAllKids } from './MapForAllKids';
import { TravelKidItem } from './TravelKidItem';

const SHEET = [0.48, 0.89] as const;

const _InfoCard = ({ icon: Icon, label, value }: { icon: LucideIcon; label: string; value: string }) => (
  <div>
    <Icon aria-hidden />
    <span>{label}</span>
    <b>{value}</b>
  </div>
);

const Sheet = observer(({ trip }: { trip: DriverTrajetcontroller }) => {
  const { prix_total_conducteur = 0, date_depart, heure_depart = '' } = trip.curentDriverTravel;
  const { bookings } = trip;
  const day = date_depart && fullDay(date_depart).replaceAll('/', '-');
  return (
    <div className={css.sheet}>
      <p className={css.total}>
        <Banknote aria-hidden />
        <span>{t('Total')}</span>
        <b>{fcfa(prix_total_conducteur)}</b>
      </p>
      <div className={css.facts}>
        <_InfoCard icon={Shapes} label={t('Nature')} value={bookings[0]?.nature ?? ''} />
        <_InfoCard
          icon={Clock}
          label={t('Date & Heure')}
          value={[day, heure_depart].filter(Boolean).join(` ${t('à')} `)}
        />
        <_InfoCard icon={Baby} label={t("Nbre d'enfant.s")} value={twoDigits(trip.children.length)} />
      </div>
      {bookings.map((kidTravel, index) => (
        <TravelKidItem key={kidTravel.id ?? `at ${index}`} trip={trip} kidTravel={kidTravel} />
      ))}
    </div>
  );
});

const ButtonStartTripReservation = observer(({ trip }: { trip: DriverTrajetcontroller }) =>
  !trip.isDue ? null : (
    <Foot>
      <Button wide disabled={trip.isStarted} onClick={() => void trip.startTripDriverTravel()}>
        {t('Je suis en route')}
      </Button>
    </Foot>
  ),
);

export default observer(({ page }: ScreenProps<'DriverTrajetDetails'>) => {
  const trip = useOwnState(DriverTrajetcontroller, page);
  return (
    <main>
      <MapForAllKids trip={trip} sheet={SHEET[0]} />
      <BackButton />
      <RestingSheet
        min={SHEET[0]}
        max={SHEET[1]}
        snap
        className={css.panel}
        footer={<ButtonStartTripReservation trip={trip} />}
      >
        <Sheet trip={trip} />
      </RestingSheet>
    </main>
  );
});
