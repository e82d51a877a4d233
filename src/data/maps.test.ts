// Tests what the map services are asked, and what their replies become.
import { afterEach, expect, test, vi } from 'vitest';
import {
  decodeEncodedPolyline,
  geocodingByPhoton,
  getDirection,
  getDirections,
  getPlaceDetailsTaxi,
  getWay,
  placesAutocomplete,
  setPolylines,
  textTranslator,
} from './maps';

const ask = vi.spyOn(globalThis, 'fetch');
const reply = (body: unknown, status = 200) =>
  ask.mockResolvedValueOnce(new Response(typeof body === 'string' ? body : JSON.stringify(body), { status }));
/** The address asked last, without its host. */
const asked = () => String(ask.mock.lastCall![0]).replace(/^https?:\/\/[^/]+/, '');
afterEach(() => void ask.mockReset());

test.each([
  [6, '6.0'],
  [-0.5, '-0.5'],
  [2.391236, '2.391236'],
  [0.1 + 0.2, '0.30000000000000004'],
  [1.25e-7, '0.000000125'],
  [-1e-7, '-0.0000001'],
])('the coordinate %d is written %s', async (value, text) => {
  reply({ rows: [] });
  await getDirection(value, 2.5, 6, value);
  expect(asked()).toBe(`/maps/api/distancematrix/json?origins=${text},2.5&destinations=6.0,${text}&language=fr-FR`);
});

const place = { lat: 6.5, lng: 2 };
const measure = { text: '1 km', value: 1000 };
const step = {
  distance: measure,
  duration: measure,
  end_location: place,
  html_instructions: 'Tout <b>droit</b>',
  polyline: { points: '' },
  start_location: place,
};
const leg = {
  distance: measure,
  duration: measure,
  end_address: 'Porto-Novo',
  end_location: place,
  start_address: 'Cotonou',
  start_location: place,
  steps: [step],
  traffic_speed_entry: [],
  via_waypoint: [],
};
const route = {
  bounds: { northeast: place, southwest: place },
  copyrights: '',
  legs: [leg],
  overview_polyline: { points: '_p~iF~ps|U_ulLnnqC_mqNvxq`@' },
  summary: 'RNIE 1',
  warnings: [],
  waypoint_order: [],
};
const cotonou = { latitude: 6.37, longitude: 2.43 };
const portoNovo = { latitude: 6.5, longitude: 3 };

test('routes keep their order, each with its line', async () => {
  reply({
    status: 'OK',
    routes: [route, { ...route, summary: 'Route des pêches', overview_polyline: { points: '' } }],
  });
  const [first, second] = await getDirections(portoNovo, cotonou);
  expect(asked()).toBe('/maps/api/directions/json?origin=6.37%2C2.43&destination=6.5%2C3.0&alternatives=true');
  expect(first!.routes.legs[0]!.steps[0]!.htmlInstructions).toBe('Tout <b>droit</b>');
  expect(first!.polyCoor).toEqual([
    { latitude: 38.5, longitude: -120.2 },
    { latitude: 40.7, longitude: -120.95 },
    { latitude: 43.252, longitude: -126.453 },
  ]);
  expect(second).toMatchObject({ polyCoor: [], routes: { summary: 'Route des pêches' } });
});

test.each([
  [{ status: 'ZERO_RESULTS', routes: [] }, 200, 'Failed to load directions'],
  [{ status: 'OK', routes: [] }, 200, 'Failed to load directions'],
  [{ status: 'OK', routes: [route] }, 500, 'Failed to load directions'],
  ['<html>', 502, 'JSON'],
])('no route is an error: %j', async (body, status, message) => {
  reply(body, status);
  await expect(getDirections(portoNovo, cotonou)).rejects.toThrow(message);
});

test('a single way is asked for alone, and to have none is an answer too', async () => {
  reply({ status: 'OK', routes: [route] });
  expect(await getWay(portoNovo, cotonou)).toHaveLength(3);
  expect(asked()).toBe('/maps/api/directions/json?origin=6.37%2C2.43&destination=6.5%2C3.0');
  reply({ status: 'ZERO_RESULTS', routes: [] });
  expect(await getWay(portoNovo, cotonou, [portoNovo, cotonou])).toEqual([]);
  expect(asked()).toMatch(/&waypoints=6.5%2C3.0%7C6.37%2C2.43$/);
  reply({ status: 'OK', routes: [] }, 500);
  await expect(getWay(portoNovo, cotonou)).rejects.toThrow('Failed');
});

test('every field of a route but the travel mode is required', async () => {
  const lacking = (json: object, rebuild: (part: object) => object) =>
    Object.keys(json).map(key => [key, rebuild({ ...json, [key]: undefined })] as const);
  const cases = [
    ...lacking(route, part => part),
    ...lacking(leg, part => ({ ...route, legs: [part] })),
    ...lacking(step, part => ({ ...route, legs: [{ ...leg, steps: [part] }] })),
    ...lacking(place, part => ({ ...route, bounds: { northeast: place, southwest: part } })),
    ...lacking(measure, part => ({ ...route, legs: [{ ...leg, duration: part }] })),
  ];
  for (const [key, broken] of cases) {
    reply({ status: 'OK', routes: [broken] });
    await expect(getDirections(portoNovo, cotonou)).rejects.toThrow(`${key}: expected a value`);
  }
});

test('a line that ends in the middle of a value is refused; points beyond the map are brought onto it', () => {
  expect(() => decodeEncodedPolyline('_p~iF~ps|')).toThrow(RangeError);
  expect(() => decodeEncodedPolyline('_p~iF')).toThrow(RangeError);
  const at = (latitude: number, longitude: number) => ({ latitude, longitude });
  expect(setPolylines([at(95, 190), at(-95, -180), at(6.1, 180), at(6.3, 2.4)])).toEqual([
    at(90, -170),
    at(-90, -180),
    at(6.1, -180),
    at(6.3, 2.4),
  ]);
});

test('a refused travel time is none, and one without a duration stays without it', async () => {
  reply('', 403);
  expect(await getDirection(6, 2, 6, 3)).toBeUndefined();
  reply({ rows: [{ elements: [{ status: 'NOT_FOUND' }] }] });
  expect((await getDirection(6, 2, 6, 3))!.rows![0]!.elements![0]!.duration).toBeUndefined();
});

test.each([
  [{ name: 'Marché Dantokpa', city: 'Cotonou', country: 'Bénin' }, 'Marché Dantokpa, Cotonou, Bénin'],
  [{ city: 'Cotonou', country: 'Bénin' }, 'Cotonou, Bénin'],
  [{ name: 'Plage', country: 'Bénin' }, 'Plage, Bénin'],
])('a point chosen on the map keeps its place: %j', async (properties, nom) => {
  reply({ features: [{ geometry: { coordinates: [9, 9] }, properties }, {}] });
  expect(await geocodingByPhoton(6, 2.4)).toEqual({ nom, latitude: 6, longitude: 2.4 });
  expect(asked()).toBe('/geocoding/photon/reverse?lat=6.0&lon=2.4');
});

test('without a usable answer there is no address and no suggestion', async () => {
  for (const [body, status] of [
    [{ features: [] }, 200],
    [{}, 200],
    ['<html>', 200],
    ['', 404],
  ] as const) {
    reply(body, status);
    expect(await geocodingByPhoton(6, 2)).toBeUndefined();
  }
  ask.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  expect(await placesAutocomplete('Dan', 'session')).toBeUndefined();
});

test('what people type and choose is encoded', async () => {
  reply({ predictions: [{ description: 'Place de l’Étoile, Cotonou', place_id: 'a&b=c/é' }], status: 'OK' });
  const { predictions } = (await placesAutocomplete('Étoile & rue 5', 'session'))!;
  expect(asked()).toBe('/maps/api/place/autocomplete/json?input=%C3%89toile+%26+rue+5&sessiontoken=session');
  reply({ result: { formatted_address: 'Étoile Rouge', geometry: { location: place } } });
  const chosen = await getPlaceDetailsTaxi(predictions![0]!.place_id!);
  expect(asked()).toBe('/maps/api/place/details/json?place_id=a%26b%3Dc%2F%C3%A9&fields=formatted_address,geometry');
  expect(chosen).toEqual({ nom: 'Étoile Rouge', latitude: 6.5, longitude: 2 });
  reply({ status: 'NOT_FOUND' });
  await expect(getPlaceDetailsTaxi('x')).rejects.toThrow('PlaceDetails.result');
});

test('a failed translation reaches the caller', async () => {
  reply({ translatedText: 'Red' });
  expect(await textTranslator('Rouge')).toBe('Red');
  reply({}, 503);
  await expect(textTranslator('Rouge')).rejects.toThrow('503');
});
