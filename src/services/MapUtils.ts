// Driving directions, as the phone's map app shows them.
import { settings } from '../lib/settings';
import { links } from '../phone/links';

function open(...points: [latitude: number, longitude: number][]): void {
  const way = points.map(point => point.join(',')).join('/');
  try {
    links.open(`${settings.mapsWebsite}/maps/dir/${way}?directionsmode=driving`);
  } catch (cause) {
    throw new Error('Could not open the map.', { cause });
  }
}

/** From the first point through the second to the third. */
export const MapUtils = {
  openMap: (lat1: number, lng1: number, lat2: number, lng2: number, lat3: number, lng3: number): void =>
    open([lat1, lng1], [lat2, lng2], [lat3, lng3]),
};
export const MapUtilsOne = {
  openMap: (lat1: number, lng1: number, lat2: number, lng2: number): void => open([lat1, lng1], [lat2, lng2]),
};
