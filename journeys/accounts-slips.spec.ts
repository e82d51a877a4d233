// What goes wrong in the hands of people who sign up in a hurry, on a bad network.
import type { Page } from '@playwright/test';
import { allowed } from './driver';
import { beneath, button, field, fillIn, role, screen, screens, text } from './find';
import { expect, test } from './fixtures';
import { pass } from './time';
import { tapTwice } from './touch';

test.use(allowed);

async function reachIdentity(page: Page) {
  await page.goto('/signup');
  await field(page, 'Numéro de téléphone').fill('0197000011');
  await button(page, 'Suivant').tap();
  await fillIn(page, { Nom: 'Dossou', Prénom: 'Kossi', Email: 'kossi@exemple.bj' });
}

test('an impatient second tap on "Suivant" does not touch what the first one has brought', async ({ page }) => {
  // The way to the sign-in stands there then.
  await page.setViewportSize({ width: 360, height: 640 });
  await reachIdentity(page);
  await tapTwice(button(page, 'Suivant'), { x: 50, y: 6 });
  await field(page, 'Confirmer le mot de passe').waitFor();
  await page.waitForTimeout(500);
  expect(await screens(page)).toEqual(['DividerRoute', 'SignupPage']);
  await expect(role(page, 'alert').filter({ hasText: /./ })).toHaveCount(0);
});

test('two wrong digits of a refused code are put right one after the other', async ({ page, simulator }) => {
  await page.goto('/login');
  await button(page, 'Mot de passe oublié ?').tap();
  await field(screen(page, 'ForgotPasswordPage'), 'Numéro de téléphone').fill('0161000001');
  await button(page, 'Continuer').tap();
  await button(page, /^SMS/).tap();
  const box = (number: number) => field(page, `Chiffre ${number}`);
  await expect(box(1)).toBeFocused();
  const { code } = (await simulator.state()).codes.at(-1)!;
  const wrong = (digit: string) => String((Number(digit) + 1) % 10);
  await page.keyboard.type(wrong(code[0]!) + code.slice(1, 3) + wrong(code[3]!) + code[4]!, { delay: 30 });
  await expect(text(page, 'Le code saisi est incorrect.')).toBeVisible();
  for (const number of [1, 4]) {
    await box(number).tap();
    await page.keyboard.type(code[number - 1]!);
  }
  // The app waits for other corrections.
  await pass(page, 2);
  await expect(field(page, 'Confirmer le mot de passe')).toBeVisible();
});

test('a code whose reply was lost on the line has its page all the same', async ({ page, simulator }) => {
  await page.goto('/login');
  await button(page, 'Mot de passe oublié ?').tap();
  await field(screen(page, 'ForgotPasswordPage'), 'Numéro de téléphone').fill('0161000001');
  await simulator.network.nextAnswer({ path: '/password-forgotten', lost: true });
  await button(page, 'Continuer').tap();
  await button(page, /^SMS/).tap();
  await expect(field(page, 'Chiffre 1')).toBeFocused();
  expect((await simulator.state()).codes).toHaveLength(1);
});

test.describe('with a microphone that is not allowed yet', () => {
  test.use({ permissions: ['geolocation', 'notifications'] });

  test('the gate sees what is allowed elsewhere, and waits for the answer about the position', async ({
    page,
    phone,
  }) => {
    await page.goto('/');
    const refuse = button(page, 'Refuser');
    await expect(refuse).toBeVisible();
    const microphone = beneath(page).locator('[role=switch]', { hasText: 'Microphone' });
    await expect(microphone).not.toBeChecked();
    await phone.permit('microphone', 'granted');
    await expect(microphone).toBeChecked();
    await refuse.tap();
    // Nobody passes without having agreed.
    await button(page, 'Fermer').tap();
    await button(page, 'Accepter').tap();
    await expect(text(page, 'Bienvenue sur Kavindo')).toBeVisible();
  });
});
