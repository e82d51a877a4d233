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

it.each([
  ['+229 01 61 00 00 01', '+229', '01 61 00 00 01'],
  ['00229 0161000001', '+229', '0161000001'],
  ['+228\xa090 00 00 01', '+228', '90 00 00 01'],
  ['0033 6 12 34 56 78', '+33', '6 12 34 56 78'],
  ['\u202a+229 01 61 00 00 01\u202c', '+229', '01 61 00 00 01'],
  ['+99 01 61 00 00 01', '+229', '+99 01 61 00 00 01'],
])('tells the dialling code of %s once, pasted or typed', (text, indicatif, number) => {
  const [pasted, typed] = [new PhoneEntry(), new PhoneEntry()];
  pasted.number.type(text);
  for (const letter of text) typed.number.type(typed.number.text + letter);
  for (const entry of [pasted, typed]) expect([entry.indicatif, entry.number.text]).toEqual([indicatif, number]);
});

it('lets a dialling code be written in front of a number', () => {
  const entry = new PhoneEntry();
  const { number } = entry;
  number.type('01 61 00 00 01');
  for (const [at, letter] of [...'+229'].entries())
    number.type(number.text.slice(0, at) + letter + number.text.slice(at));
  expect([entry.indicatif, number.text]).toEqual(['+229', '01 61 00 00 01']);
});
