// The look of the map, asked for while its library is still coming.
import type { StyleSpecification } from 'maplibre-gl';
import { settings } from '../../lib/settings';

let style: StyleSpecification | undefined;

export async function fetchStyle(): Promise<void> {
  try {
    const reply = await fetch(settings.mapStyle);
    const answer = reply.ok && (await reply.json());
    // A busy service may say something else, and no map would be drawn until the app starts anew.
    if (answer.layers) style = answer;
  } catch {
    // The map asks for it again, and says why when it does not come.
  }
}

/** It stays for every map that begins anew: without a network it may not come again. */
export const takeStyle = (): StyleSpecification | string => style ?? settings.mapStyle;
