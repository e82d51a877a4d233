import { expect, test, vi } from 'vitest';
import { AnnulationPenalite, DemandeCourse, FactureVtc, LieuFact, PauseDetails, RadarModel } from './ride';

test.each([
  [DemandeCourse, { prixFinal: 1500.7, statut: null }, { prixFinal: 1500, statut: '', typeCourse: 'NORMAL' }],
  [DemandeCourse, { passager: null }, { passager: null, pauses: [], ligne: [], debutAttente: null, tva: null }],
  [AnnulationPenalite, {}, { penalite_appliquee: false, annulations_restantes: 0 }],
  [FactureVtc, { cout_total: 900 }, { cout_total: 900, cout_reduit: null, hlp: null }],
  [LieuFact, {}, { id: 0, lat: null }],
  [RadarModel, { latitude: 6 }, { latitude: 6, distance: null }],
])('$name reads %j', (record, json, written) => {
  expect(record.toJson(record.fromJson(json) as never)).toMatchObject(written);
});

test('a pause without times reads as one of this moment', () => {
  vi.setSystemTime('2026-01-05T12:00:00Z');
  const pause = PauseDetails.fromJson({});
  expect(pause.start.instant).toBe(Date.now());
  expect(pause).toMatchObject({ end: { utc: false }, montant: 0 });
});

test.each([
  [DemandeCourse, { prixFinal: '1500' }, 'DemandeCourse.prixFinal: expected a whole number'],
  [DemandeCourse, { pauses: [{}, { start: 'hier' }] }, 'DemandeCourse.pauses[1].start: expected a date-time'],
  [RadarModel, { id: 6.5 }, 'RadarModel.id: expected a whole number'],
  [RadarModel, { latitude: '6.37' }, 'RadarModel.latitude: expected a number'],
])('$name refuses %j', (record, json, message) => {
  expect(() => record.fromJson(json)).toThrow(message);
});
