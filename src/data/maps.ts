// The map services: routes, travel times, places, the name of a point, and translation. None of them gets our token.
import type { Place } from '../lib/distance';
import { settings } from '../lib/settings';
import { fill } from '../lib/template';
import type { RecordType } from '../records/codec';
import {
  Addresses,
  DirectionModel,
  DirectionResponse,
  PlaceAutocompleteResponse,
  PlaceDetails,
  Translation,
} from '../records/map';
import type { Routes } from '../records/map';
import type { Lieu } from '../records/trip';
import { PATIENCE } from './operation';

/** One way to drive there. */
export interface PolyAndPoints {
  polyCoor: Place[];
  routes: Routes;
}

/** Degrees as the services take them: plain decimals, always with a fraction. */
function degrees(value: number): string {
  if (Number.isInteger(value)) return `${value}.0`;
  // JavaScript writes 1.5e-7 close to the equator and to Greenwich.
  return String(value).replace(
    /(\d)\.?(\d*)e-(\d+)/,
    (_, first, rest, zeros) => `0.${'0'.repeat(zeros - 1)}${first}${rest}`,
  );
}
const point = ({ latitude, longitude }: Place) => `${degrees(latitude)},${degrees(longitude)}`;

/** As with the platform, a question that a dead connection keeps has no answer. */
const ask = (address: string, more?: RequestInit) => fetch(address, { ...more, signal: AbortSignal.timeout(PATIENCE) });

async function askDirections(destination: Place, origin: Place, more: Record<string, string> = {}) {
  const query = new URLSearchParams({ origin: point(origin), destination: point(destination), ...more });
  const reply = await ask(`${settings.mapsAddress}/directions/json?${query}`);
  const { routes, status } = DirectionModel.fromJson(await reply.json());
  if (reply.status !== 200) throw new Error('Failed to load directions');
  return status.toLowerCase() === 'ok' ? routes : [];
}
const lineOf = ({ overviewPolyline }: Routes) => setPolylines(decodeEncodedPolyline(overviewPolyline.points));

/** The ways from one place to another, the best first. */
export async function getDirections(destination: Place, origin: Place): Promise<PolyAndPoints[]> {
  const routes = await askDirections(destination, origin, { alternatives: 'true' });
  if (routes.length === 0) throw new Error('Failed to load directions');
  return routes.map(route => ({ polyCoor: lineOf(route), routes: route }));
}
/** The best way alone, through any stops, which takes a third of the data; no points when the service knows none. */
export async function getWay(destination: Place, origin: Place, stops: readonly Place[] = []): Promise<Place[]> {
  const [best] = await askDirections(
    destination,
    origin,
    stops.length ? { waypoints: stops.map(point).join('|') } : {},
  );
  return best ? lineOf(best) : [];
}

/** Reads a line in the map platform's text form: each point as its distance from the one before. */
export function decodeEncodedPolyline(encoded: string): Place[] {
  const points: Place[] = [];
  let at = 0;
  const next = () => {
    let value = 0;
    for (let shift = 0; ; shift += 5) {
      if (at === encoded.length) throw new RangeError('The line ends in the middle of a value');
      const part = encoded.charCodeAt(at++) - 63;
      value |= (part & 31) << shift;
      if (part < 32) return value & 1 ? ~(value >> 1) : value >> 1;
    }
  };
  let latitude = 0;
  let longitude = 0;
  while (at < encoded.length) {
    latitude += next();
    longitude += next();
    points.push({ latitude: latitude / 100_000, longitude: longitude / 100_000 });
  }
  return points;
}

/** Brings decoded points onto the map: latitudes up to the poles, longitudes from -180 to 180. */
export const setPolylines = (points: Place[]): Place[] =>
  points.map(({ latitude, longitude }) => ({
    latitude: Math.min(90, Math.max(-90, latitude)),
    longitude: longitude - 360 * Math.floor((longitude + 180) / 360),
  }));

/** The driving time and distance between two points, or none when the service refuses. */
export async function getDirection(
  originLatitude: number,
  originLongitude: number,
  destinationLatitude: number,
  destinationLongitude: number,
): Promise<DirectionResponse | undefined> {
  const origin = point({ latitude: originLatitude, longitude: originLongitude });
  const destination = point({ latitude: destinationLatitude, longitude: destinationLongitude });
  const reply = await ask(
    `${settings.mapsAddress}/distancematrix/json?origins=${origin}&destinations=${destination}&language=fr-FR`,
  );
  return reply.status === 200 ? DirectionResponse.fromJson(await reply.json()) : undefined;
}

/** What a plain GET brings, or none when anything at all goes wrong. */
async function fetchUrl<T>(address: string, reply: RecordType<T>): Promise<T | undefined> {
  try {
    const answer = await ask(address);
    return answer.status === 200 ? reply.fromJson(await answer.json()) : undefined;
  } catch {
    return undefined;
  }
}

/** Places that fit the text typed so far; a session is one search, from the first letter to the chosen place. */
export function placesAutocomplete(
  input: string,
  sessiontoken: string,
): Promise<PlaceAutocompleteResponse | undefined> {
  const query = new URLSearchParams({ input, sessiontoken });
  return fetchUrl(`${settings.mapsAddress}/place/autocomplete/json?${query}`, PlaceAutocompleteResponse);
}

export async function getPlaceDetailsTaxi(place_id: string): Promise<Lieu> {
  const path = '/place/details/json?place_id={place_id}&fields=formatted_address,geometry';
  const reply = await ask(settings.mapsAddress + fill(path, { place_id }, encodeURIComponent));
  if (!reply.ok) throw new Error(`GET /place/details/json: ${reply.status}`);
  const { formatted_address, geometry } = PlaceDetails.fromJson(await reply.json()).result;
  return { nom: formatted_address, latitude: geometry.location.lat, longitude: geometry.location.lng };
}

/** The address of a small picture of the map with a pin at a place. */
export function staticMap(place: Place, label: string): string {
  const pin = `label%3A${encodeURIComponent(label)}%7Ccolor%3A0x3aaa35%7C${point(place).replace(',', '%2C+')}`;
  return `${settings.mapsAddress}/staticmap?size=255x138&scale=4&markers=${pin}`;
}

export async function geocodingByPhoton(latitude: number, longitude: number): Promise<Lieu | undefined> {
  const query = `lat=${degrees(latitude)}&lon=${degrees(longitude)}`;
  const found = await fetchUrl(`${settings.geocodingAddress}/photon/reverse?${query}`, Addresses);
  const { name, city, country } = found?.features[0]?.properties ?? {};
  const nom = [name, city, country].filter(Boolean).join(', ');
  return nom ? { nom, latitude, longitude } : undefined;
}

export async function textTranslator(text: string): Promise<string> {
  const reply = await ask(`${settings.translationAddress}/translate`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ q: text, source: 'fr', target: 'en', format: 'text' }),
  });
  if (!reply.ok) throw new Error(`POST /translate: ${reply.status}`);
  return Translation.fromJson(await reply.json()).translatedText;
}
