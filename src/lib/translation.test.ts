import { autorun } from 'mobx';
import { expect, test } from 'vitest';
import { setLanguage } from './language';
import { t as typed, translation } from './translation';

/** For texts that no screen says. */
const t = typed as (text: string, values?: Record<string, string | number>) => string;

test('texts change with the language and redraw their observers', async () => {
  const shown: string[] = [];
  const stop = autorun(() => shown.push(t('Une erreur est survenue.')));
  await setLanguage('en');
  expect(translation.locale).toBe('en-US');
  await setLanguage('fr');
  stop();
  expect(shown).toEqual(['Une erreur est survenue.', 'An error occurred.', 'Une erreur est survenue.']);
});

test('values stand in their places, in the order of the language', () => {
  translation.use('en', { '{count} places à {ville}': '{ville}: {count} seats' });
  expect(t('{count} places à {ville}', { count: 3, ville: 'Porto-Novo' })).toBe('Porto-Novo: 3 seats');
  expect(t('Bonjour {name}', { name: '{ville}' })).toBe('Bonjour {ville}');
  translation.use('fr', {});
});

test('the English of a text stands in one file only', () => {
  const files = import.meta.glob<Record<string, object>>(['./english/*.ts', '!./english/index.ts'], { eager: true });
  const texts = Object.values(files).flatMap(file => Object.values(file).flatMap(Object.keys));
  expect(texts.filter((text, at) => texts.indexOf(text) !== at)).toEqual([]);
});
