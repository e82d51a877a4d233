import { expect, test } from 'vitest';
import { DriverTravel, KidData, KidLieu, KidTarification, KidTravel, KidTravelOne } from './school';

test.each([
  [DriverTravel, {}, { date_heure_depart: null, enfant_etapes: null, reservation: null }],
  [KidTravel, {}, { trajet_partage: false, estPayer: null }],
  [KidTravelOne, { prix_total: 900.5, assurance: 250.75 }, { prix_total: 900.5, assurance: 250 }],
  [KidData, {}, { homeLat: 0, schoolLng: 0, addAt: null }],
  [KidTarification, {}, { distance: 0, tva: 0, prix_total: null }],
])('$name reads %j', (record, json, written) => {
  expect(record.toJson(record.fromJson(json) as never)).toMatchObject(written);
});

test.each([
  [DriverTravel, { enfant_etapes: [{ id: 12.5 }] }, 'DriverTravel.enfant_etapes[0].id: expected a whole number'],
  [KidLieu, { lat: '6' }, 'KidLieu.lat: expected a number'],
])('$name refuses %j', (record, json, message) => {
  expect(() => record.fromJson(json)).toThrow(message);
});
