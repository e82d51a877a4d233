// Tests what the identity form begins with, what it lets the driver change, and what it sends.
import { expect, test } from 'vitest';
import { simulatePhone } from '../../phone/simulated';
import { ProfilIdentityStore } from './ProfilIdentityStore';

simulatePhone();

test.each([
  ['verified', { email: 'afi@exemple.bj', tel: '0161000002' }, true, [true, true]],
  ['verified without a word of it', { email: 'afi@exemple.bj', tel: '0161000002' }, undefined, [true, true]],
  ['not verified', { email: 'afi@exemple.bj', tel: '0161000002' }, false, [false, false]],
  ['verified, but missing', {}, true, [false, false]],
  ['verified, but no address', { email: 'afi', tel: '0161000002' }, true, [false, true]],
])('e-mail and phone that are %s', (_, kept, verified, locked) => {
  const form = new ProfilIdentityStore(kept, { emailVerified: verified, telephoneVerified: verified });
  expect([form.isEmailLocked, form.isPhoneLocked]).toEqual(locked);
});

test('names and the description are rewritten while they are typed, and a code in no list goes back unchanged', () => {
  const form = new ProfilIdentityStore({ indicatifTel: '+999', lastname: 'DOSSOU' }, {});
  expect([form.body.indicatifTel, form.body.indicatifContactTel, form.phone.country]).toEqual([
    '+999',
    '+229',
    undefined,
  ]);
  expect(form.body.lastname).toBe('DOSSOU');
  form.lastname.type('DOSSOU-Yovo ');
  form.about.type('CONDUIS depuis 2015, sans accident');
  expect(form.body).toMatchObject({ lastname: 'Dossou-yovo', apropos: 'Conduis depuis , sans accident' });
});

test.each([
  ['61000000', true],
  ['118', true],
  ['', false],
])('a number for an emergency may have any length: "%s"', (contactUrgence, isGood) => {
  const { emergencyPhone } = new ProfilIdentityStore({ contactUrgence }, {});
  expect(emergencyPhone.number.test()).toBe(isGood);
});
