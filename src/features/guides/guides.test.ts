import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { guides, pictureOf } from './guides';
import type { GuideName } from './guides';

test('every guide on offer has all its pictures, and none lies about unused', () => {
  const needed = (Object.keys(guides) as GuideName[]).flatMap(name =>
    Array.from({ length: guides[name].pictures }, (_, index) => pictureOf(name, index)),
  );
  expect(
    readdirSync('public/guides')
      .map(file => `/guides/${file}`)
      .sort(),
  ).toEqual(needed.sort());
});
