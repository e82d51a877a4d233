// The phone's keyboard, which leaves a lower window: it takes room away, and changes nothing else.
import type { Locator } from '@playwright/test';
import { allowed, signIn } from './driver';
import { button, field, screen, text } from './find';
import { expect, test } from './fixtures';
import { swipe } from './touch';

test.use(allowed);

const sizeOf = (on: Locator) =>
  on.evaluate(element => [element.clientWidth, element.clientHeight, getComputedStyle(element).fontSize]);

for (const [name, width, height, left] of [
  ['a phone', 412, 820, 460],
  ['a small phone', 360, 640, 330],
  ['an upright tablet', 800, 1200, 700],
] as const) {
  test(`the keyboard of ${name} moves no field, and covers neither what is typed nor what comes next`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height });
    await page.goto('/login');
    const [phone, password, enter] = [
      field(page, 'Numéro de téléphone'),
      field(page, 'Mot de passe'),
      button(screen(page, 'LoginPage'), 'Connexion'),
    ];
    const before = [await sizeOf(phone), await sizeOf(password)];
    await password.tap();
    await page.setViewportSize({ width, height: left });
    await expect(password).toBeInViewport({ ratio: 1 });
    await expect(enter).toBeInViewport({ ratio: 1 });
    expect([await sizeOf(phone), await sizeOf(password)]).toEqual(before);

    await enter.tap();
    const message = text(page, 'Veuillez remplir tous les champs.');
    await expect(message).toBeVisible();
    // It has slid in.
    await expect.poll(() => message.evaluate(bar => bar.getAnimations().length)).toBe(0);
    const [bar, next] = [(await message.boundingBox())!, (await enter.boundingBox())!];
    expect(bar.y + bar.height <= next.y || bar.y >= next.y + next.height).toBe(true);
  });
}

test('a keyboard that writes whole words leaves a name in capitals each letter once', async ({ page }) => {
  await signIn(page);
  await button(page, 'ForceUpdateProfilIdentity').tap();
  const name = field(page, 'Nom');
  await name.fill('');
  const keyboard = await page.context().newCDPSession(page);
  for (const text of ['D', 'DO', 'DOS']) {
    const end = { selectionStart: text.length, selectionEnd: text.length };
    await keyboard.send('Input.imeSetComposition', { text, ...end });
  }
  await keyboard.send('Input.insertText', { text: 'DOSSOU' });
  await expect(name).toHaveValue('Dossou');
});

test('the help button stays in reach when the window becomes lower', async ({ page }) => {
  await page.goto('/login');
  const help = button(page, 'Aide');
  const edge = () => help.boundingBox().then(box => box!.y + box!.height);
  // The page slides in first.
  await expect.poll(edge).toBeLessThan(400);
  await swipe(help, { x: -200, y: 500 });
  await expect.poll(() => edge()).toBe(820);
  await page.setViewportSize({ width: 412, height: 460 });
  await expect(help).toBeInViewport({ ratio: 1 });
});

test('money is withdrawn without putting the keyboard away', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await signIn(page, '/retrait_wallet');
  const amount = field(page, 'Montant à retirer');
  await amount.tap();
  await page.setViewportSize({ width: 360, height: 330 });
  for (const next of [amount, button(page, 'Retirer')]) await expect(next).toBeInViewport({ ratio: 1 });
});

test('what is typed at a checkout can be seen above the keyboard', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 590 });
  await signIn(page);
  await button(page, 'Fedapay').tap();
  const vendor = screen(page, 'Fedapay').locator('iframe').contentFrame();
  const fields = ['Numéro de carte', 'Expiration'].map(name => field(vendor, name));
  await fields[0]!.tap();
  await page.setViewportSize({ width: 360, height: 320 });
  for (const next of fields) await expect(next).toBeInViewport({ ratio: 1 });
});
