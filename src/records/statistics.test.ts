import { expect, test } from 'vitest';
import { HistoriqueLotGamification, ObjectifResponse, StatisticsDay, UserDetailsObject } from './statistics';

test('a day without figures is open to street pickups and writes no objective', () => {
  const written = StatisticsDay.toJson(StatisticsDay.fromJson({}));
  expect(written).toMatchObject({ statusVokalo: true, nbreTotal: null, maximum_etoile: null });
  expect(written).not.toHaveProperty('objectif');
});

test.each([
  [StatisticsDay, { statusVokalo: false, objectif: {} }, { statusVokalo: false, objectif: { montantBonus: 0 } }],
  [StatisticsDay, { chiffreAffaire: 4581.67 }, { chiffreAffaire: 4581, statusVokalo: true }],
  [ObjectifResponse, {}, { type: '', objectifs: [] }],
  [UserDetailsObject, {}, { pictureVerified: null, userValidated: null, nbrPlaceReserve: 0 }],
])('$name reads %j', (record, json, written) => {
  expect(record.toJson(record.fromJson(json) as never)).toMatchObject(written);
});

test.each([
  [StatisticsDay, { statusVokalo: 0 }, 'StatisticsDay.statusVokalo: expected a truth value'],
  [HistoriqueLotGamification, { lot: { seuil_points: 500.5 } }, 'HistoriqueLotGamification.lot.seuil_points'],
])('$name refuses %j', (record, json, message) => {
  expect(() => record.fromJson(json)).toThrow(message);
});
