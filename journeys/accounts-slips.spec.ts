// What goes wrong in the hands of people who sign up in a hurry, on a bad network.
import type { Page } from '@playwright/test';
import { allowed } from './driver';
import { button, field, screens } from './find';
import { expect, test } from './fixtures';

test.use(allowed);

async function reachIdentity(page: Page) {
  await page.goto('/signup');
  await field(page, 'Numéro de téléphone').fill('0197000011');
  await button(page, 'Suivant').tap();
  await field(page, 'Nom').fill('Dossou');
  await field(page, 'Prénom').fill('Kossi');
  await field(page, 'Email').fill('kossi@exemple.bj');
}

test('an impatient second tap on "Suivant" does not touch what the first one has brought', async ({ page }) => {
  // The way to the sign-in stands there then.
  await page.setViewportSize({ width: 360, height: 640 });
  await reachIdentity(page);
  const { x, y, width, height } = (await button(page, 'Suivant').boundingBox())!;
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await tap();
  await field(page, 'Confirmer le mot de passe').waitFor();
  await tap();
  await page.waitForTimeout(500);
  expect(await screens(page)).toEqual(['DividerRoute', 'SignupPage']);
  await expect(page.getByRole('alert').filter({ hasText: /./ })).toHaveCount(0);
});
