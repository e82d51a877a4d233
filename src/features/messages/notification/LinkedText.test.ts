import { expect, test } from 'vitest';
import { partsOf } from './LinkedText';

const links = (text: string) => {
  const parts = partsOf(text);
  expect(parts.map(part => part.text).join('')).toBe(text);
  return parts.filter(({ kind }) => kind).map(({ text, kind }) => `${kind} ${text}`);
};

test.each([
  ['Tel de Moussa O. : 0162000005', ['phone 0162000005']],
  ['Tel : +229 01 62 00 00 05\nPrix : 35000', ['phone +229 01 62 00 00 05']],
  ['Ou le 2290162000005.', ['phone 2290162000005']],
  ['Au 01.62.00.00.05 ou à afi.d@exemple.bj.', ['phone 01.62.00.00.05', 'mail afi.d@exemple.bj']],
  ['Lisez https://exemple.bj/aide?x=1. Merci', ['page https://exemple.bj/aide?x=1']],
  ['Date de début : 2026-03-01 08:00\nDate de fin : 01-03-2026 08:00', []],
  ['Du 01/03/2026 au 04/03/2026, de 08:00 à 18:00', []],
  ['Prix : 35000, 1 250 000 F ou 0.5, immatriculation AB 0123 RB, réservation 10023', []],
  ['2026-03-01T08:00:00.0000000000Z', []],
])('%s', (text, expected) => {
  expect(links(text)).toEqual(expected);
});
