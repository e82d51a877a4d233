import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { services } from './services.mjs';

test('what the app asks of the services outside is forwarded, and nothing else', () => {
  const asked = readFileSync('src/data/maps.ts', 'utf8').matchAll(/[}'](\/[a-z/]+)[?`]/g);
  const forwarded = services.flatMap(({ only = [] }) => only);
  expect(forwarded.toSorted()).toEqual([...new Set(Array.from(asked, ([, path]) => path))].toSorted());
});
