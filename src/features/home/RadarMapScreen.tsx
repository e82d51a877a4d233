// The map of radars and alerts around the driver; a tap on one tells what it is.
import { ArrowLeft, Gauge, Radar, TriangleAlert } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import type { RadarModel } from '../../records/ride';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Pin } from '../../ui/map/marks';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState } from '../../ui/pages/Frame';
import { BarButton } from '../../ui/pages/TopBar';
import css from './RadarMapScreen.module.css';
import { _RadarMapScreenState } from './RadarMapScreen.state';

const unnamed = 'Lieu non renseigné';

const Marker = ({ radar, onTap }: { radar: RadarModel; onTap: (radar: RadarModel) => void }) => (
  <button type="button" className={css.marker} data-confirmed={radar.isConfirmed === true} onClick={() => onTap(radar)}>
    <span className={css.card}>
      <span className={css.head}>
        <Gauge aria-hidden />
        <span>
          <b>{radar.nom ?? unnamed}</b>
          {radar.type}
        </span>
      </span>
      <span className={css.advice}>
        <TriangleAlert aria-hidden />
        Roulez à moins de 50 km/h
      </span>
    </span>
    <span className={css.dot}>
      <Radar aria-hidden />
    </span>
  </button>
);

const Details = ({ radar, onClose }: { radar: RadarModel; onClose: () => void }) => (
  <BottomSheet className={css.sheet} label={radar.nom ?? unnamed} onClose={onClose}>
    <header>
      <Gauge aria-hidden />
      <div>
        <h2>{radar.nom ?? unnamed}</h2>
        <p>{radar.type}</p>
      </div>
    </header>
    <div className={css.row}>
      <TriangleAlert aria-hidden />
      <p>
        <small>Attention</small>
        Roulez à moins de 50 km/h dans cette zone
      </p>
    </div>
  </BottomSheet>
);

export default observer(({ page }: ScreenProps<'RadarMapScreen'>) => {
  const state = useOwnState(_RadarMapScreenState, page);
  const [shown, show] = useState<RadarModel>();
  return (
    <main>
      <RideMap camera={state.camera} turns banner={0.1}>
        {state.reports.map(({ radar, at }, index) => (
          <Pin key={radar.id ?? `new ${index}`} at={at}>
            <Marker radar={radar} onTap={show} />
          </Pin>
        ))}
      </RideMap>
      <header className={css.bar}>
        <BarButton label={t('Retour')} icon={ArrowLeft} onClick={() => nav.close(page)} />
        <h1>Radars à proximité</h1>
        <Radar aria-hidden />
      </header>
      {shown && <Details radar={shown} onClose={() => show(undefined)} />}
    </main>
  );
});
