import { beforeEach, expect, it } from 'vitest';
import { getCountryByPhoneCode } from '../lib/countries';
import { simulatePhone, type SimulatedPhone } from '../phone/simulated';
import { Page } from './page';
import { PhoneEntry } from './phone-entry';

let phone: SimulatedPhone;
let page: Page;
beforeEach(() => {
  phone = simulatePhone();
  page = new Page('LoginPage', {});
});

it.each([
  ['TG', '+228'],
  ['tg', '+229'],
  ['QQ', '+229'],
  [undefined, '+229'],
])('begins with the code of the SIM: %s', async (code, indicatif) => {
  phone.simCountry = code;
  const entry = new PhoneEntry();
  await entry.followSim(page);
  expect(entry.indicatif).toBe(indicatif);
});

it('keeps the country that was picked before the SIM answered', async () => {
  phone.simCountry = 'TG';
  const entry = new PhoneEntry();
  const answered = entry.followSim(page);
  entry.pick(getCountryByPhoneCode('225'));
  await answered;
  expect(entry.indicatif).toBe('+225');
});

it('lets a closed page alone', async () => {
  phone.simCountry = 'TG';
  const entry = new PhoneEntry();
  const answered = entry.followSim(page);
  page.end(undefined);
  await answered;
  expect(entry.indicatif).toBe('+229');
});

it.each([
  ['229', '0161000001', true],
  ['229', '61000001', false],
  ['229', ' 0161000001', false],
  ['228', '90000001', true],
])('wants 01 in front of numbers of Benin only: +%s %s', (code, number, good) => {
  const entry = new PhoneEntry();
  entry.pick(getCountryByPhoneCode(code));
  entry.number.type(number);
  expect(entry.prefixFault === undefined).toBe(good);
});
