// The shared components under a finger, each opened from the development page.
import type { Page } from '@playwright/test';
import { signIn } from './driver';
import { button } from './find';
import { expect, test } from './fixtures';
import { swipe } from './touch';

const open = async (page: Page, component: string) => {
  await page.goto('/development');
  await button(page, component).tap();
  await expect(page.getByRole('heading', { name: component })).toBeVisible();
};

test('a driver looks through the weeks, chooses a day, and turns to one far away', async ({ page }) => {
  await page.clock.setSystemTime('2026-03-04T10:00:00+01:00');
  await open(page, 'HorizontalWeekCalendar');
  const loaded = page.getByLabel('loaded');
  const strip = page.getByRole('group');
  // The weeks beside the one in view are there too.
  const days = strip.locator(':not([inert]) > div > button');

  await swipe(strip, { x: 250 });
  await expect(days.first()).toHaveAccessibleName('lundi 23 février');
  await swipe(strip, { x: 250 });
  await expect(days.first()).toHaveAccessibleName('lundi 16 février');
  await swipe(strip, { x: 40 });
  await expect(days.first()).toHaveAccessibleName('lundi 16 février');
  await expect(days.and(page.getByRole('button', { pressed: true }))).toHaveCount(0);
  await expect(loaded).toBeEmpty();
  await page.getByRole('button', { name: 'mercredi 18 février' }).tap();
  await expect(loaded).toHaveText('2026-02-18');

  await page.getByRole('button', { name: 'Février 2026' }).tap();
  await swipe(page.getByRole('listbox', { name: 'Année' }), { y: 65 });
  await page.getByRole('button', { name: 'Confirmer' }).tap();
  await expect(loaded).toHaveText('2026-02-18 2025-03-04');
  await expect(days.first()).toHaveAccessibleName('lundi 3 mars');
  await expect(days.and(page.getByRole('button', { pressed: true }))).toHaveAccessibleName('mardi 4 mars');

  // Two years back lies before the earliest day.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByRole('button', { name: 'Mars 2025' }).tap();
  await swipe(page.getByRole('listbox', { name: 'Année' }), { y: 115 });
  await page.getByRole('button', { name: 'Confirmer' }).tap();
  await expect(loaded).toHaveText('2026-02-18 2025-03-04 2024-09-01');
  await expect(page.getByRole('button', { name: 'Précédent' })).toBeDisabled();
});

test('the date follows every month that passes, and the day wheel comes along', async ({ page }) => {
  await page.clock.setSystemTime('2026-01-31T10:00:00+01:00');
  await open(page, 'HorizontalWeekCalendar');
  await page.getByRole('button', { name: 'Janvier 2026' }).tap();
  const chosen = page.getByRole('option', { selected: true });
  await expect(chosen).toHaveText(['31', 'jan.', '2026']);
  await swipe(page.getByRole('listbox', { name: 'Mois' }), { y: -165 });
  await expect(chosen).toHaveText(['28', 'avr.', '2026']);
  await swipe(page.getByRole('listbox', { name: 'Jour' }), { y: -65 });
  await expect(chosen).toHaveText(['29', 'avr.', '2026']);
  await page.goBack();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByLabel('loaded')).toBeEmpty();
});

test('a destination is searched, fails once, and is given back', async ({ page, simulator }) => {
  const searches = async () =>
    (await simulator.network.log()).filter(({ path }) => path.endsWith('/autocomplete/json')).length;
  const predictions = Array.from({ length: 7 }, (_, index) => ({
    description: `Marché ${index}, Cotonou`,
    place_id: `${index}`,
    structured_formatting: { main_text: `Marché ${index}`, secondary_text: 'Cotonou' },
  }));
  const location = { lat: 6.37, lng: 2.43 };
  await open(page, 'PlaceSearch');
  await page.getByRole('button', { name: 'Destination' }).tap();
  const field = page.getByLabel('Tapez un lieu');
  const rows = page.getByRole('listitem');

  await field.tap();
  await page.keyboard.type('ma', { delay: 50 });
  await page.waitForTimeout(700);
  expect(await searches()).toBe(0);
  await simulator.network.nextAnswer({
    path: '/maps/api/place/autocomplete/json',
    body: { predictions, status: 'OK' },
  });
  await page.keyboard.type('rché', { delay: 50 });
  await expect(rows).toHaveCount(5);
  expect(await searches()).toBe(1);

  await simulator.network.nextAnswer({ path: '/maps/api/place/details/json', status: 500 });
  await rows.nth(2).tap();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(rows).toHaveCount(5);
  await simulator.network.nextAnswer({
    path: '/maps/api/place/details/json',
    body: { result: { formatted_address: 'Rue 12', geometry: { location } }, status: 'OK' },
  });
  await rows.nth(2).tap();
  await expect(page.getByLabel('destination', { exact: true })).toHaveText('Marché 2, Cotonou');

  // Whoever searches again and goes back has no destination any more.
  await page.getByRole('button', { name: 'Destination' }).tap();
  await expect(field).toHaveCount(1);
  await simulator.network.nextAnswer({ path: '/maps/api/place/autocomplete/json', none: true, delay: 1500 });
  await field.fill('gare');
  await expect(page.getByText('Recherche en cours...')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Recherchez un lieu' })).toBeVisible();
  await page.goBack();
  await expect(page.getByLabel('destination', { exact: true })).toBeEmpty();
});

test('the search radius stops at its bound, and its sheet is pulled away', async ({ page, simulator }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'RayonComponent' }).tap();
  await button(page, 'Rayon').tap();
  const radius = page.getByRole('status');
  await expect(radius).toHaveText('5 KM');
  for (const left of [4, 3, 2, 1]) {
    await page.getByRole('button', { name: 'Réduire le rayon' }).tap();
    await expect(radius).toHaveText(`${left} KM`);
  }
  const before = (await simulator.network.log()).length;
  await page.getByRole('button', { name: 'Réduire le rayon' }).tap();
  await expect(page.getByText('Le rayon minimal autorisé est de 1 Km')).toBeVisible();
  expect(await simulator.network.log()).toHaveLength(before);
  await swipe(page.getByRole('heading', { name: 'Ajuster le rayon' }), { y: 150 });
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a country is found by its code, and only the flags in sight are fetched', async ({ page }) => {
  const flags: string[] = [];
  page.on('request', request => request.url().includes('/flags/') && flags.push(request.url()));
  await open(page, 'PhoneField');
  await page.getByRole('button', { name: 'Choisir votre indicatif (+229)' }).tap();
  await expect(page.getByRole('listitem')).toHaveCount(255);
  await page.getByLabel('Rechercher...').fill('228');
  await page.getByRole('button', { name: 'Togo' }).tap();
  await expect(page.getByRole('button', { name: 'Choisir votre indicatif (+228)' })).toBeVisible();
  expect(flags.length).toBeLessThan(150);
});
