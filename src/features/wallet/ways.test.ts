import { expect, test } from 'vitest';
import { wayOf } from './ways';

test.each([
  ['0196000000', 'momo'],
  [' 96000000 ', 'momo'],
  ['0194000000', 'fedapay'],
  ['0140000000', 'fedapay'],
  ['0148000000', undefined],
  ['014', undefined],
  ['9', undefined],
  ['', undefined],
  [undefined, undefined],
])('the number %s is topped up by %s', (tel, way) => {
  expect(wayOf(tel)).toBe(way);
});
