// Where a vehicle for rent stands.
import { MapPin } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { Camera } from '../../flow/camera';
import type { Place } from '../../lib/distance';
import { Pin } from '../../ui/map/marks';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState } from '../../ui/pages/Frame';
import css from './MapWidget.module.css';

export const MapWidget = observer(({ at }: { at: Place }) => {
  const camera = useOwnState(Camera, { centre: at, zoom: 16, bearing: 10, tilt: 1 });
  return (
    <div className={css.map}>
      <RideMap camera={camera} zooms>
        <Pin at={at}>
          <MapPin className={css.pin} aria-hidden />
        </Pin>
      </RideMap>
    </div>
  );
});
