import { expect, test, vi } from 'vitest';
import { DemandeLocation, FactureLocation, LocationAuto, LocationReservation, Vehicule } from './rental';

test.each([
  [DemandeLocation, {}, { reservations: null }],
  [LocationAuto, { vehiculePicture: ['a', 3] }, { vehiculePicture: ['a', '3'], dateCreation: null }],
  [LocationAuto, { lieu: { latitude: 6 } }, { lieu: { nom: null, latitude: 6 }, vehiculePicture: [] }],
  [
    LocationAuto,
    { prixJournalier: 27500.5, anneeMiseEnCirculation: 2019 },
    { prixJournalier: 27500, anneeMiseEnCirculation: '2019' },
  ],
  [Vehicule, { lieu: { nom: 'Akpakpa' } }, { lieu: { id: 0 }, reservationAttente: [], vehiculePicture: [] }],
  [FactureLocation, {}, { dateDepart: null, idVehicule: null }],
])('$name reads %j', (record, json, written) => {
  expect(record.toJson(record.fromJson(json) as never)).toMatchObject(written);
});

test('a booking without dates reads as one of this moment', () => {
  vi.setSystemTime('2026-01-05T12:00:00Z');
  const { dateDepart, dateRetour, dateReservation } = LocationReservation.fromJson({});
  for (const date of [dateDepart, dateRetour, dateReservation]) expect(date.instant).toBe(Date.now());
});

test.each([
  [DemandeLocation, { vehicule: { nombreSieges: '4' } }, 'DemandeLocation.vehicule.nombreSieges: expected a whole'],
  [LocationAuto, { lieu: { latitude: '6' } }, 'LocationAuto.lieu.latitude: expected a number'],
  [FactureLocation, { idVehicule: 12 }, 'FactureLocation.idVehicule: expected an object'],
])('$name refuses %j', (record, json, message) => {
  expect(() => record.fromJson(json)).toThrow(message);
});
