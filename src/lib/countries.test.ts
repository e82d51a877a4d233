import { access } from 'node:fs/promises';
import { expect, it } from 'vitest';
import { countryList, getCountryByPhoneCode, getFlagImageAssetPath, searchCountries } from './countries';

it('finds the first country of a dialling code', () => {
  const first = { 229: 'BJ', 1: 'CA', 7: 'KZ', 44: 'GB', 47: 'BV', 212: 'EH', 262: 'RE', 358: 'AX', 590: 'BL' };
  for (const [code, isoCode] of Object.entries(first)) expect(getCountryByPhoneCode(code).isoCode).toBe(isoCode);
  expect(getCountryByPhoneCode('44-1481').name).toBe('Guernsey');
});

it.each(['+229', '999', '', undefined])('refuses the code %s', code => {
  expect(() => getCountryByPhoneCode(code)).toThrow('The initialValue provided is not a supported phone code!');
});

it.each([
  ['22', 'BF BJ CI GM GN ML MR NE SN TG'],
  ['1-2', 'AG AI BB BS VG'],
  ['fr', 'FR GF PF TF'],
  ['congo', 'CD CG'],
  ['CÔTE', 'CI'],
  ['cote', ''],
])('searches names and codes by their beginning: %s', (text, found) => {
  expect(
    searchCountries(text)
      .map(country => country.isoCode)
      .join(' '),
  ).toBe(found);
});

it('has a flag for every country', async () => {
  expect(countryList).toHaveLength(255);
  await Promise.all(countryList.map(({ isoCode }) => access(`public${getFlagImageAssetPath(isoCode)}`)));
});
