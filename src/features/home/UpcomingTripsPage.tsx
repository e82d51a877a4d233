// What the driver has planned with all services, by service.
import { ArrowRight, Backpack, Car, CarTaxiFront, Plane, School, Users } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useLayoutEffect } from 'react';
import type { CSSProperties, ReactNode } from 'react';
import { tripsProvider } from '../../holders/TripsProvider';
import { Stamp } from '../../lib/stamp';
import { t, translation } from '../../lib/translation';
import type { Lieu, Travel } from '../../records/trip';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Empty } from '../../ui/pages/Outcome';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import { TravelCardItem } from '../../ui/cards/TravelCardItem';
import css from './UpcomingTripsPage.module.css';
import { _UpcomingTripsPageState } from './UpcomingTripsPage.state';

type Props = { state: _UpcomingTripsPageState };

export default observer(({ page }: ScreenProps<'UpcomingTripsPage'>) => {
  const state = useOwnState(_UpcomingTripsPageState, page);
  // Before the first picture, which would tell that there are none.
  useLayoutEffect(() => state.start(), [state]);
  return (
    <main className={css.page}>
      <TopBar title={t('Vos trajets à venir')} />
      {tripsProvider.isLoading ? (
        <Placeholders />
      ) : tripsProvider.totalTrips === 0 ? (
        <Empty text={t('Aucun trajet à venir')} />
      ) : (
        <Trips state={state} />
      )}
    </main>
  );
});

const Placeholders = () => (
  <div className={css.placeholders} role="progressbar" aria-label={t('Chargement')}>
    <i />
    {[0, 1].map(block => (
      <div key={block}>
        <b />
        <i />
      </div>
    ))}
  </div>
);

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

/** The town and the exact place in it. */
const placeLine = (...places: (Lieu | undefined)[]) =>
  places.map(place => place?.nom?.split(',', 1)[0] || 'à préciser').join(' - ');
const seats = ({ passagers }: Travel) => passagers.reduce((sum, { nbrPlaceReserve = 1 }) => sum + nbrPlaceReserve, 0);

const Trips = observer(({ state }: Props) => {
  const { totalTrips, shuttle, school, travels, rides } = tripsProvider;
  return (
    <div className={css.trips}>
      <div className={css.summary}>
        <Car aria-hidden />
        <p>
          <strong>{t('Vos trajets à venir')}</strong>
          {totalTrips === 1
            ? t('Vous avez 1 trajet à venir')
            : t('Vous avez {count} trajets à venir', { count: totalTrips })}
        </p>
      </div>
      {shuttle && (
        <Service icon={Plane} title={t('Navette Aéroport')}>
          <Entering>
            <TravelCardItem
              departPlace={shuttle.lieuDepart?.nom}
              arriveePlace={shuttle.lieuArrive?.nom}
              label={shuttle.dateheure_depart_choisie?.toLocal().toTime() ?? ''}
              onOpen={() => void state.openShuttle(shuttle)}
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
              <TravelCardItem
                departPlace={placeLine(trip.lieuDepart, trip.lieuDeRencontreDepart)}
                arriveePlace={placeLine(trip.lieuArrivee, trip.lieuDeRencontreArrivee)}
                departDate={trip.dateHeureDepart}
                arriveeDate={trip.dateHeureArrive}
                label={`${seats(trip)} passager.s`}
                onOpen={() => state.openCarpool(trip)}
              />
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
    </div>
  );
});

const SchoolTrip = ({ at, onOpen }: { at: Stamp; onOpen: (at: Stamp) => void }) => (
  <button type="button" className={css.school} onClick={() => onOpen(at)}>
    <Backpack aria-hidden />
    <span>{at.format(translation.locale, { weekday: 'long', day: '2-digit', month: 'long' })}</span>
    <ArrowRight aria-hidden />
  </button>
);
