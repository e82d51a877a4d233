import { expect, test, vi } from 'vitest';
import { any, flag, key, list, mapped, nested, now, real, record, required, stamp, text, whole } from './codec';

const Place = record('Place', { nom: text(), latitude: real(0), id: key('id_place', whole(0)) });
const Ride = record('Ride', {
  id: whole(),
  statut: text('NORMAL'),
  paid: flag(false),
  at: stamp(),
  created: stamp(now),
  places: list(Place, []),
  extra: any(),
  get next() {
    return nested(Ride2);
  },
});
const Ride2 = record('Ride2', { place: nested(Place), count: whole() }, { strict: true, leaveOut: ['place'] });

test('missing and null are alike, and give the default', () => {
  vi.setSystemTime('2026-01-05T12:00:00Z');
  const ride = Ride.fromJson({ id: null, places: null });
  expect(ride).toMatchObject({ id: undefined, statut: 'NORMAL', paid: false, at: undefined, places: [] });
  expect(ride.created.instant).toBe(Date.now());
  const written = Ride.toJson(ride);
  expect(written).toMatchObject({ id: null, at: null, next: null, extra: null, places: [] });
  expect(Ride.fromJson(JSON.parse(JSON.stringify(written)))).toEqual(ride);
});

test.each([
  [{ id: '12' }, 'Ride.id: expected a whole number, got a string'],
  [{ paid: 1 }, 'Ride.paid: expected a truth value, got a number'],
  [{ at: '01/03/2024' }, 'Ride.at: expected a date-time in ISO-8601, got a string'],
  [{ places: {} }, 'Ride.places: expected a list, got an object'],
  [{ places: [{}, { nom: 3 }] }, 'Ride.places[1].nom: expected a text, got a number'],
  [{ next: { count: 2.5 } }, 'Ride.next.count: expected a whole number, got a number'],
  [[], 'Ride: expected an object, got a list'],
])('a value of the wrong kind fails the whole record: %j', (json, message) => {
  expect(() => Ride.fromJson(json)).toThrow(message);
});

test('a fraction is cut off a whole number, and refused by a strict record', () => {
  expect([7.9, -7.9, 5].map(id => Ride.fromJson({ id }).id)).toEqual([7, -7, 5]);
  expect(() => Ride2.fromJson({ count: 7.9 })).toThrow('Ride2.count');
});

test('own keys, left-out keys, required and mapped fields', () => {
  expect(Place.toJson(Place.fromJson({ id_place: 4 }))).toEqual({ nom: null, latitude: 0, id_place: 4 });
  expect(Ride2.toJson(Ride2.fromJson({}))).toEqual({ count: null });
  const Leg = record('Leg', {
    mode: required(text()),
    km: mapped(any(0), Number),
  });
  expect(() => Leg.fromJson({})).toThrow('Leg.mode: expected a value, got nothing');
  expect(Leg.fromJson({ mode: 'car', km: '3.5' }).km).toBe(3.5);
  expect(Leg.fromJson({ mode: 'car' }).km).toBe(0);
});
