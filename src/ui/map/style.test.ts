import { expect, test, vi } from 'vitest';
import { settings } from '../../lib/settings';
import { fetchStyle, takeStyle } from './style';

test('what a busy map service says in place of a style is kept for no map', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ message: 'Trop de demandes' }));
  await fetchStyle();
  expect(takeStyle()).toBe(settings.mapStyle);
});
