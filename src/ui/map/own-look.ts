// Notices when the driver moves a map by hand: for some seconds it shows what they want to see.
import type { Map as MapView } from 'maplibre-gl';
import { clock } from '../../phone/clock';

/** After the last touch, in milliseconds. */
const LOOK = 5000;

/** Tells whether the driver has a look of their own right now, and when that is over. */
export function followOwnLook(map: MapView, over: () => void) {
  let stop: (() => void) | undefined;
  const begin = ({ originalEvent }: { originalEvent?: unknown }) => {
    if (!originalEvent) return;
    stop?.();
    stop = () => {};
  };
  const end = () => {
    if (!stop) return;
    stop();
    stop = clock.after(LOOK, () => {
      stop = undefined;
      over();
    });
  };
  map.on('movestart', begin);
  map.on('moveend', end);
  return {
    isOn: () => stop !== undefined,
    forget() {
      map.off('movestart', begin);
      map.off('moveend', end);
      stop?.();
    },
  };
}
