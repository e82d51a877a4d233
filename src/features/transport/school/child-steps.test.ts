import { expect, test } from 'vitest';
import { DriverTravel, EnfantEtapes } from '../../../records/school';
import { nextStep } from './child-steps';

const at = '2026-03-11T07:00:00.000Z';

test.each([
  ['ENCOURS', {}, 'Je suis là'],
  ['ENCOURS', { attenteAt: at }, 'Récupérer'],
  ['ENCOURS', { attenteAt: at, startAt: at }, 'Destination'],
  ['ENCOURS', { attenteAt: at, startAt: at, endAt: at }, undefined],
  ['ENCOURS', { startAt: at }, undefined],
  ['ENCOURS', { attenteAt: at, endAt: at }, undefined],
  ['ATTENTE', { attenteAt: at }, undefined],
])('%s with %o offers %s', (statut, times, name) => {
  const child = EnfantEtapes.fromJson({ id: 1, ...times });
  expect(nextStep(DriverTravel.fromJson({ statut }), child)?.name).toBe(name);
});
