// The map of the idle home screen: the driver, how far rides are searched, where they are asked for, and colleagues.
import { Car, CarTaxiFront, LocateFixed, Radar } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { tripsProvider } from '../../holders/TripsProvider';
import { userProvider } from '../../holders/UserProvider';
import { twoDigits } from '../../lib/formats';
import { t } from '../../lib/translation';
import { Circle, HeatMap, People } from '../../ui/map/layers';
import { DriverMarker } from '../../ui/map/marks';
import { RideMap } from '../../ui/map/RideMap';
import css from './HomeMap.module.css';
import { MAP, PANEL } from './HomeWithoutCourse.state';
import type { _HomeWithoutCourseState } from './HomeWithoutCourse.state';

type Props = { state: _HomeWithoutCourseState };

const Driver = observer(({ state: { fix, vehicleClass, followDriver } }: Props) => {
  const { rayon } = userProvider;
  if (!fix) return null;
  return (
    <>
      {/* Rides are searched up to half the radius on each side. */}
      {rayon !== undefined && <Circle centre={fix} metres={rayon * 500} />}
      <DriverMarker at={fix} kind={vehicleClass} onRest={followDriver} />
    </>
  );
});

export const HomeMap = observer(({ state }: Props) => {
  const { camera, zones, colleagues, mapMode } = state;
  const { done } = userProvider;
  return (
    <div className={css.map}>
      <RideMap camera={camera} height={done ? MAP : 1} sheet={done ? PANEL[0] : 0}>
        {zones.length > 0 && <HeatMap places={zones} />}
        {mapMode === 'colleagues' && <People people={colleagues} />}
        <Driver state={state} />
      </RideMap>
    </div>
  );
});

const Trips = observer(({ open }: { open: () => void }) => {
  const { hasFailed, totalTrips } = tripsProvider;
  return (
    <button
      type="button"
      data-look="trips"
      aria-label={t('Trajets à venir : {totalTrips}', { totalTrips })}
      onClick={open}
    >
      <Car aria-hidden />
      <span>{hasFailed && totalTrips === 0 ? '?' : twoDigits(totalTrips)}</span>
    </button>
  );
});

export const MapButtons = observer(({ state }: Props) => {
  const { mapMode, showColleagues, showPosition, open, openTrips } = state;
  const { done } = userProvider;
  return (
    <div className={css.buttons}>
      {done && (
        <>
          <button type="button" data-look="radar" aria-label={t('Alertes du trafic')} onClick={() => open('alerts')}>
            <Radar aria-hidden />
          </button>
          <Trips open={openTrips} />
        </>
      )}
      <button
        type="button"
        aria-label={t('Collègues')}
        aria-pressed={mapMode === 'colleagues'}
        onClick={showColleagues}
      >
        <CarTaxiFront aria-hidden />
      </button>
      <button
        type="button"
        aria-label={t('Ma position')}
        aria-pressed={mapMode === 'position'}
        onClick={() => void showPosition()}
      >
        <LocateFixed aria-hidden />
      </button>
    </div>
  );
});
