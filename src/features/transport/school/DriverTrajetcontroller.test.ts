import { expect, test } from 'vitest';
import { DriverTravel } from '../../../records/school';
import { canStart } from './DriverTrajetcontroller';

const now = new Date(2026, 2, 11, 6, 0).getTime();

test.each([
  ['ATTENTE', '08:00', true],
  ['ATTENTE', '08:01', false],
  ['ATTENTE', '06:01:30', true],
  ['ATTENTE', '06:00', false],
  ['ATTENTE', '05:50', false],
  ['ATTENTE', 'matin', false],
  ['ENCOURS', '07:00', false],
])('a trip in %s that leaves at %s can be started at 6: %s', (statut, heure_depart, can) => {
  expect(canStart(DriverTravel.fromJson({ statut, date_depart: '2026-03-11T00:00:00.000Z', heure_depart }), now)).toBe(
    can,
  );
});
