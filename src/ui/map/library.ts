// The way to the map library, whose files are fetched only for a screen with a map, or ahead of it.
import { fetchStyle } from './style';

let maps: Promise<typeof import('./maps')> | undefined;

/** Also called ahead of time, so that the library arrives while the rest of the screen is being made. */
export const fetchMaps = () => {
  if (!maps) {
    void fetchStyle();
    maps = import('./maps').catch(error => {
      maps = undefined;
      throw error;
    });
  }
  return maps;
};
