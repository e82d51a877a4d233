// Tests what the vehicle form keeps of a vehicle that it does not show as it is.
import { expect, test } from 'vitest';
import { ProfilAutoStore } from './ProfilAutoStore';

const whole = { autoMotoCouleur: 'Verte', nombreSieges: 4, autoMotoAnneeMiseEnCirculation: '2015' };

test.each([
  ['a fuel that is no choice', { autoMotoMotorisation: 'GPL' }, { autoMotoMotorisation: 'GPL' }],
  ['none', {}, { autoMotoMotorisation: 'Essence', aClimatisation: false, autoMotoNumeroCarteGrise: 'N/D' }],
  ['the paper number', { autoMotoNumeroCarteGrise: 'CG1' }, { autoMotoNumeroCarteGrise: 'CG1' }],
])('%s', (_, auto, sent) => {
  expect(new ProfilAutoStore({ ...whole, ...auto }).complete()).toMatchObject({
    ...sent,
    nombreSieges: 4,
    autoMotoAnneeMiseEnCirculation: 2015,
  });
});

test('only whole numbers go to the platform, none larger than it can hold', () => {
  const form = new ProfilAutoStore(whole);
  form.nombreSieges.type('4,5');
  form.miseEnCirculation.type('20151231235959');
  expect(form.complete()).toBeUndefined();
  form.nombreSieges.type('45');
  expect(form.complete()).toMatchObject({ nombreSieges: 45, autoMotoAnneeMiseEnCirculation: 201512312 });
  form.couleur.type('');
  expect(form.complete()).toBeUndefined();
});

test('a stored year that is no number has to be told anew', () => {
  const form = new ProfilAutoStore({ ...whole, autoMotoAnneeMiseEnCirculation: 'N/D' });
  expect(form.complete()).toBeUndefined();
  form.miseEnCirculation.type('N/D2019');
  expect(form.complete()).toMatchObject({ autoMotoAnneeMiseEnCirculation: 2019 });
});
