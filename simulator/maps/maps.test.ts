import { expect, test } from 'vitest';
import { decodeEncodedPolyline } from '../../src/data/maps';
import {
  Addresses,
  DirectionModel,
  DirectionResponse,
  PlaceAutocompleteResponse,
  PlaceDetails,
  Translation,
} from '../../src/records/map';
import { distance } from './geometry';
import { createMaps } from './maps';
import { PLACES } from './places';
import { nearestPlace, nearestStreet, routeBetween } from './routing';

const maps = createMaps();
const ask = async (path: string, init?: RequestInit) =>
  (await maps.handle(new Request(`http://localhost${path}`, init)))!;
const read = async (path: string, init?: RequestInit) => (await ask(path, init)).json();

const market = { lat: 6.3728, lng: 2.433 };
const akpakpa = { lat: 6.3672, lng: 2.4502 };

test('directions offer several ways, each complete and over a bridge', async () => {
  const reply = DirectionModel.fromJson(
    await read('/maps/api/directions/json?origin=6.3728,2.433&destination=6.3672,2.4502&alternatives=true&key='),
  );
  expect(reply.status).toBe('OK');
  expect(reply.routes.length).toBeGreaterThan(1);
  for (const { legs, overviewPolyline, bounds } of reply.routes) {
    const line = decodeEncodedPolyline(overviewPolyline.points).map(p => ({ lat: p.latitude, lng: p.longitude }));
    expect(distance(line[0]!, market)).toBeLessThan(150);
    expect(distance(line.at(-1)!, akpakpa)).toBeLessThan(150);
    for (const { lat, lng } of line) {
      expect(lat).toBeGreaterThanOrEqual(bounds.southwest.lat);
      expect(lng).toBeLessThanOrEqual(bounds.northeast.lng);
    }
    const [leg] = legs;
    expect(leg!.steps.some(step => /Pont/.test(step.htmlInstructions))).toBe(true);
    const steps = leg!.steps.reduce((sum, step) => sum + step.distance.value, 0);
    expect(Math.abs(steps - leg!.distance.value)).toBeLessThan(leg!.steps.length);
  }
});

test('a route passes its stops in order', async () => {
  const query = 'origin=6.3728,2.433&destination=6.3728,2.433&waypoints=6.3672,2.4502%7C6.3598,2.4002';
  const { routes } = DirectionModel.fromJson(await read(`/maps/api/directions/json?${query}`));
  expect(routes[0]!.legs.map(({ endAddress }) => endAddress.split(', ').includes('Cotonou'))).toEqual([
    true,
    true,
    true,
  ]);
  expect(routes[0]!.legs[0]!.endLocation).toEqual(routes[0]!.legs[1]!.startLocation);
});

test('no road leads over the sea to Paris', async () => {
  const far = 'destination=48.85,2.35&origin=6.37,2.42';
  expect(await read(`/maps/api/directions/json?${far}`)).toEqual({ routes: [], status: 'ZERO_RESULTS' });
  const { rows } = DirectionResponse.fromJson(
    await read(
      '/maps/api/distancematrix/json?origins=6.37,2.42&destinations=48.85,2.35%7C6.4886,2.6216&language=fr-FR',
    ),
  );
  expect(rows![0]!.elements!.map(({ status }) => status)).toEqual(['ZERO_RESULTS', 'OK']);
  // Porto-Novo is some 30 km away by the coast road and its bridge.
  expect(rows![0]!.elements![1]!.distance!.value).toBeGreaterThan(28_000);
  expect(rows![0]!.elements![1]!.distance!.value).toBeLessThan(42_000);
});

test('a route to move along starts and ends at the streets nearby', () => {
  const route = routeBetween(market, akpakpa);
  expect(distance(route[0]!, market)).toBeLessThan(150);
  expect(distance(route.at(-1)!, akpakpa)).toBeLessThan(150);
  route.slice(1).forEach((point, index) => {
    const before = route[index]!;
    expect(Math.abs(point.metres - before.metres - distance(before, point))).toBeLessThan(0.5);
  });
  expect(routeBetween(market, market).at(-1)!.metres).toBe(0);
});

test.each([
  ['marche danto', 'Marché Dantokpa'],
  ['ETOILE ROUGE', "Place de l'Étoile Rouge"],
  ['fidjrose', 'Fidjrossè'],
  ['école ganhi', 'Collège Notre-Dame des Apôtres'],
])('"%s" finds %s', async (typed, name) => {
  const { predictions } = PlaceAutocompleteResponse.fromJson(
    await read(`/maps/api/place/autocomplete/json?input=${encodeURIComponent(typed)}&sessiontoken=1`),
  );
  expect(predictions![0]!.structured_formatting!.main_text).toBe(name);
  const details = PlaceDetails.fromJson(
    await read(`/maps/api/place/details/json?place_id=${predictions![0]!.place_id}`),
  );
  expect(details.result.formatted_address).toBe(predictions![0]!.description);
});

test('a spot is named after its landmark, its street or its town, and has no name at sea', async () => {
  const name = async (lat: number, lng: number) =>
    Addresses.fromJson(await read(`/geocoding/photon/reverse?lat=${lat}&lon=${lng}`)).features[0]?.properties;
  expect(await name(6.3728, 2.433)).toMatchObject({ name: 'Marché Dantokpa', city: 'Cotonou', country: 'Bénin' });
  expect((await name(6.3632, 2.3972))!.name).toMatch(/^Rue|^Collège/);
  expect(await name(7.5, 2.3)).toMatchObject({ name: undefined, city: 'Dassa-Zoumé' });
  expect(await name(6.3, 2.4)).toBeUndefined();
  expect(nearestPlace(6.3573, 2.3845).town).toBe('Cotonou');
});

test('every place but the lake villages has an id of its own and a street nearby', () => {
  expect(new Set(PLACES.map(({ id }) => id)).size).toBe(PLACES.length);
  const lost = PLACES.filter(place => place.kind !== 'water' && place.town !== 'Ganvié' && !nearestStreet(place, 450));
  expect(lost.map(({ name }) => name)).toEqual(['Marché flottant de Ganvié', 'Sô-Ava']);
});

test('a text is translated whole or left as it is', async () => {
  const translate = async (q: string) =>
    Translation.fromJson(await read('/translation/translate', { method: 'POST', body: JSON.stringify({ q }) }))
      .translatedText;
  expect(await translate('Très bon conducteur. Merci !')).toBe('Very good driver. Thank you!');
  expect(await translate('Merci, le moteur fume.')).toBe('Merci, le moteur fume.');
});

test('a static picture carries its pin, and nothing that a label smuggles in', async () => {
  const reply = await ask(
    '/maps/api/staticmap?key=&size=255x138&scale=4&markers=label%3A%3C%7Ccolor%3A0x3aaa35%7C6.3703%2C+2.4183',
  );
  expect(reply.headers.get('Content-Type')).toBe('image/svg+xml');
  const svg = await reply.text();
  expect(svg).toContain('width="1020" height="552"');
  expect(svg).toContain('#3aaa35');
  expect(svg).toContain('>&lt;</text>');
  expect((await ask('/maps/api/staticmap?size=255x138')).status).toBe(400);
});

test('other paths are left to others', async () => {
  expect(await maps.handle(new Request('http://localhost/api/me'))).toBeUndefined();
});
