// The shared components under a finger, each opened from the development page.
import type { Page } from '@playwright/test';
import { signIn } from './driver';
import { button, label, role, text } from './find';
import { expect, test } from './fixtures';
import { beginAt } from './time';
import { press, swipe, tapBesideThumb } from './touch';

const open = async (page: Page, component: string) => {
  await page.goto('/development');
  await button(page, component).tap();
  await expect(role(page, 'heading', component)).toBeVisible();
};

test('a driver looks through the weeks, chooses a day, and turns to one far away', async ({ page, simulator }) => {
  await beginAt(simulator, '2026-03-04');
  await open(page, 'HorizontalWeekCalendar');
  const loaded = label(page, 'loaded');
  const strip = role(page, 'group');
  // The weeks beside the one in view are there too.
  const days = strip.locator(':not([inert]) > div > button');

  await swipe(strip, { x: 250 });
  await expect(days.first()).toHaveAccessibleName('lundi 23 février');
  await swipe(strip, { x: 250 });
  await expect(days.first()).toHaveAccessibleName('lundi 16 février');
  await swipe(strip, { x: 40 });
  await expect(days.first()).toHaveAccessibleName('lundi 16 février');
  await expect(days.and(role(page, 'button', { pressed: true }))).toHaveCount(0);
  await expect(loaded).toBeEmpty();
  await button(page, 'mercredi 18 février').tap();
  await expect(loaded).toHaveText('2026-02-18');

  await button(page, 'Février 2026').tap();
  await swipe(role(page, 'listbox', 'Année'), { y: 65 });
  await button(page, 'Confirmer').tap();
  await expect(loaded).toHaveText('2026-02-18 2025-03-04');
  await expect(days.first()).toHaveAccessibleName('lundi 3 mars');
  await expect(days.and(role(page, 'button', { pressed: true }))).toHaveAccessibleName('mardi 4 mars');

  // Two years back lies before the earliest day.
  await expect(role(page, 'dialog')).toHaveCount(0);
  await button(page, 'Mars 2025').tap();
  await swipe(role(page, 'listbox', 'Année'), { y: 115 });
  await button(page, 'Confirmer').tap();
  await expect(loaded).toHaveText('2026-02-18 2025-03-04 2024-09-01');
  await expect(button(page, 'Précédent')).toBeDisabled();
});

test('the date follows every month that passes, and the day wheel comes along', async ({ page, simulator }) => {
  await beginAt(simulator, '2026-01-31');
  await open(page, 'HorizontalWeekCalendar');
  await button(page, 'Janvier 2026').tap();
  const chosen = role(page, 'option', { selected: true });
  await expect(chosen).toHaveText(['31', 'jan.', '2026']);
  await swipe(role(page, 'listbox', 'Mois'), { y: -165 });
  await expect(chosen).toHaveText(['28', 'avr.', '2026']);
  await swipe(role(page, 'listbox', 'Jour'), { y: -65 });
  await expect(chosen).toHaveText(['29', 'avr.', '2026']);
  await role(page, 'option', '28').tap();
  await expect(chosen).toHaveText(['28', 'avr.', '2026']);
  await page.goBack();
  await expect(role(page, 'dialog')).toHaveCount(0);
  await expect(label(page, 'loaded')).toBeEmpty();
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
  await button(page, 'Destination').tap();
  const field = label(page, 'Tapez un lieu');
  const rows = role(page, 'listitem');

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
  await expect(role(page, 'alertdialog')).toHaveCount(0);
  await expect(rows).toHaveCount(5);
  await simulator.network.nextAnswer({
    path: '/maps/api/place/details/json',
    body: { result: { formatted_address: 'Rue 12', geometry: { location } }, status: 'OK' },
  });
  await rows.nth(2).tap();
  await expect(label(page, 'destination', { exact: true })).toHaveText('Marché 2, Cotonou');

  // Whoever searches again and goes back has no destination any more.
  await button(page, 'Destination').tap();
  await expect(field).toHaveCount(1);
  await simulator.network.nextAnswer({ path: '/maps/api/place/autocomplete/json', none: true, held: true });
  await field.fill('gare');
  await expect(text(page, 'Recherche en cours...')).toBeVisible();
  await simulator.network.letGo();
  await expect(role(page, 'heading', 'Recherchez un lieu')).toBeVisible();
  await page.goBack();
  await expect(label(page, 'destination', { exact: true })).toBeEmpty();
});

test('the search radius stops at its bound, and its sheet is pulled away', async ({ page, simulator }) => {
  await signIn(page);
  await button(page, 'RayonComponent').tap();
  await button(page, 'Rayon').tap();
  const radius = role(page, 'status');
  await expect(radius).toHaveText('5 KM');
  // Whoever looks beneath the sheet and puts it back taps nothing on it.
  await press(button(page, 'Réduire le rayon'), { down: 60 });
  await tapBesideThumb(button(page, 'Réduire le rayon'));
  for (const left of [4, 3, 2, 1]) {
    await button(page, 'Réduire le rayon').tap();
    await expect(radius).toHaveText(`${left} KM`);
  }
  const before = (await simulator.network.log()).length;
  await button(page, 'Réduire le rayon').tap();
  await expect(text(page, 'Le rayon minimal autorisé est de 1 Km')).toBeVisible();
  expect(await simulator.network.log()).toHaveLength(before);
  await swipe(role(page, 'heading', 'Ajuster le rayon'), { y: 150 });
  await expect(role(page, 'dialog')).toHaveCount(0);
});

test('a country is found by its code, and only the flags in sight are fetched', async ({ page }) => {
  const flags: string[] = [];
  page.on('request', request => request.url().includes('/flags/') && flags.push(request.url()));
  await open(page, 'PhoneField');
  await button(page, 'Choisir votre indicatif (+229)').tap();
  await expect(role(page, 'listitem')).toHaveCount(255);
  await label(page, 'Rechercher...').fill('228');
  await button(page, /Togo/).tap();
  await expect(button(page, 'Choisir votre indicatif (+228)')).toBeVisible();
  expect(flags.length).toBeLessThan(150);
});
