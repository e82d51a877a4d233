// The look of the map, asked for while its library is still coming.
import type { StyleSpecification } from 'maplibre-gl';
import { settings } from '../../lib/settings';

let style: StyleSpecification | undefined;

export async function fetchStyle(): Promise<void> {
  try {
    const reply = await fetch(settings.mapStyle);
    if (reply.ok) style = await reply.json();
  } catch {
    // The map asks for it again, and says why when it does not come.
  }
}

/** For the first map; later ones find it by its address in the browser's cache. */
export function takeStyle(): StyleSpecification | string {
  const taken = style ?? settings.mapStyle;
  style = undefined;
  return taken;
}
