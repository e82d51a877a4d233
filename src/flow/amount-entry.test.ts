import { expect, test } from 'vitest';
import { AmountEntry } from './amount-entry';

const presets = [500, 2000];
const shown = ({ entry, amount, marked }: AmountEntry) => [entry.text, amount, marked];

test('the mark follows the amount, or stays where the last tap was', () => {
  const following = new AmountEntry({ presets, follows: true });
  const staying = new AmountEntry({ presets });
  for (const entry of [following, staying]) {
    entry.pick(2000);
    expect(shown(entry)).toEqual(['2000', 2000, 2000]);
    entry.entry.type('500');
  }
  expect([following.marked, staying.marked]).toEqual([500, 2000]);
  following.pick(500);
  expect(shown(following)).toEqual(['', 0, 0]);
  staying.pick(2000);
  staying.pick(2000);
  expect(shown(staying)).toEqual(['2000', 2000, 2000]);
});

test.each([
  ['1 500 F', 1500],
  ['1.500', 1500],
  ['1500,00 FCFA', 1500],
  ['12,500.5', 12_500],
  ['10.0000', 100_000],
  ['', 0],
  ['99999999999999999999', 0],
])('"%s" is %i francs, pasted or typed', (text, francs) => {
  const [pasted, typed] = [new AmountEntry({ presets }), new AmountEntry({ presets })];
  pasted.entry.type(text);
  for (const key of text) typed.entry.type(typed.entry.text + key);
  expect([pasted.amount, typed.amount]).toEqual([francs, francs]);
});
