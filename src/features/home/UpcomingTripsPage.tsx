// What the driver has planned with all services, by service.
import { ArrowRight, Backpack, Car, CarTaxiFront, Plane, School, Users } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useLayoutEffect } from 'react';
import type { CSSProperties, ReactNode } from 'react';
import { tripsProvider } from '../../holders/TripsProvider';
import { Stamp } from '../../lib/stamp';
import { t, translation } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Empty, Failed } from '../../ui/pages/Outcome';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import { Blocks } from '../../ui/cards/Blocks';
import { CarpoolCard } from '../../ui/cards/CarpoolCard';
import { TravelCardItem } from '../../ui/cards/TravelCardItem';
import css from './UpcomingTripsPage.module.css';
import { _UpcomingTripsPageState, seatsOf } from './UpcomingTripsPage.state';

type Props = { state: _UpcomingTripsPageState };

export default observer(({ page }: ScreenProps<'UpcomingTripsPage'>) => {
  const state = useOwnState(_UpcomingTripsPageState, page);
  // Before the first picture, which would tell that there are none.
  useLayoutEffect(() => void state.start(), [state]);
  const { hasFailed, totalTrips } = tripsProvider;
  return (
    <main className={css.page}>
      <TopBar title={t('Vos trajets à venir')} />
      {state.isLoading || totalTrips > 0 ? (
        <div className={css.trips}>
          {state.isLoading ? <Blocks heights={[36, 150, 36, 150]} /> : <Trips state={state} />}
        </div>
      ) : hasFailed ? (
        <Failed retry={state.start} />
      ) : (
        <Empty text={t('Aucun trajet à venir')} />
      )}
    </main>
  );
});

const Service = ({ icon: Icon, title, children }: { icon: LucideIcon; title: string; children: ReactNode }) => (
  <section className={css.service}>
    <h2>
      <span>
        <Icon aria-hidden />
      </span>
      {title}
    </h2>
    {children}
  </section>
);
/** Cards come in one after the other. */
const Entering = ({ turn = 0, children }: { turn?: number; children: ReactNode }) => (
  <div className={css.entering} style={{ '--turn': turn } as CSSProperties}>
    {children}
  </div>
);

const Trips = observer(({ state }: Props) => {
  const { hasFailed, totalTrips, shuttle, school, travels, rides } = tripsProvider;
  return (
    <>
      <div className={css.summary}>
        <Car aria-hidden />
        <p>
          <strong>{t('Vos trajets à venir')}</strong>
          {totalTrips === 1
            ? t('Vous avez 1 trajet à venir')
            : t('Vous avez {count} trajets à venir', { count: totalTrips })}
        </p>
      </div>
      {hasFailed && <Failed text={t('Certains trajets manquent peut-être.')} retry={state.start} />}
      {shuttle && (
        <Service icon={Plane} title={t('Navette Aéroport')}>
          <Entering>
            <TravelCardItem
              departPlace={shuttle.lieuDepart?.nom}
              arriveePlace={shuttle.lieuArrive?.nom}
              label={shuttle.dateheure_depart_choisie?.toLocal().toTime() ?? ''}
              onOpen={() => state.openShuttle(shuttle)}
            />
          </Entering>
        </Service>
      )}
      {school && (
        <Service icon={School} title={t('Trivano')}>
          <Entering>
            <SchoolTrip at={Stamp.parse(String(school.date_depart)) ?? Stamp.local()} onOpen={state.openSchool} />
          </Entering>
        </Service>
      )}
      {travels.length > 0 && (
        <Service icon={Users} title={t('Covoiturage')}>
          {travels.map((trip, index) => (
            <Entering key={trip.id ?? index} turn={index}>
              <CarpoolCard trip={trip} label={`${seatsOf(trip)} passager.s`} onOpen={() => state.openCarpool(trip)} />
            </Entering>
          ))}
        </Service>
      )}
      {rides.length > 0 && (
        <Service icon={CarTaxiFront} title={t('Courses planifiées')}>
          {rides.map((ride, index) => (
            <Entering key={ride.id ?? index} turn={travels.length + index}>
              <TravelCardItem
                departPlace={ride.lieuDepart}
                arriveePlace={ride.lieuArrive}
                label={ride.planifier ? t('Planifié') : t('Instantanée')}
                onOpen={() => state.openRide(ride)}
              />
            </Entering>
          ))}
        </Service>
      )}
    </>
  );
});

const SchoolTrip = ({ at, onOpen }: { at: Stamp; onOpen: (at: Stamp) => void }) => (
  <button type="button" className={css.school} onClick={() => onOpen(at)}>
    <Backpack aria-hidden />
    <span>{at.format(translation.locale, { weekday: 'long', day: '2-digit', month: 'long' })}</span>
    <ArrowRight aria-hidden />
  </button>
);
