// Everybody can read and use every screen, as far as a program can tell.
import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { acceptRide, allowed, signIn } from './driver';
import { button, field } from './find';
import { expect, test } from './fixtures';
import { screenNames, openScreen } from './screens';

/** The brand's own colours, whichever of the two is the text; every other pair needs the full contrast. */
const BRAND = [['#00983a', '#ffffff']];

// A text that is still fading in has no colour of its own.
test.use({ ...allowed, contextOptions: { reducedMotion: 'reduce' } });

const ONLY_FAULTS = { resultTypes: ['violations' as const] };
async function expectNoFaults(page: Page, name: string): Promise<void> {
  // In this mode no second page opens, which would take the screen's place in front.
  const { violations } = await new AxeBuilder({ page }).setLegacyMode().options(ONLY_FAULTS).analyze();
  const faults = violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ any, target }) => ({ id, target: target.join(' '), ...any[0]?.data })))
    .filter(({ fgColor, bgColor }) => !BRAND.some(pair => pair.includes(fgColor) && pair.includes(bgColor)))
    .map(({ id, target, fgColor, bgColor }) => `${id}: ${target}${fgColor ? `, ${fgColor} on ${bgColor}` : ''}`);
  expect.soft(faults, name).toEqual([]);
}

const TESTS = 8;
for (let part = 0; part < TESTS; part++) {
  test(`no screen has a serious fault (${part + 1} of ${TESTS})`, async ({ page }) => {
    const names = await screenNames(page);
    expect(names).toContain('HomePage');
    for (const name of names.filter((_, index) => index % TESTS === part)) {
      await openScreen(page, name);
      await expectNoFaults(page, name);
    }
  });
}

test('no step of a ride or of a street pickup has one', async ({ page, simulator }) => {
  await signIn(page, '/');
  await simulator.rides.request();
  await button(page, 'Accepter').waitFor();
  await expectNoFaults(page, 'offer');
  await acceptRide(page);
  await button(page, 'Je suis là').tap();
  await button(page, 'Démarrer').waitFor();
  await expectNoFaults(page, 'waiting');
  await button(page, 'Démarrer').tap();
  await button(page, 'Confirmer').tap();
  await button(page, 'Activer pause').tap();
  await button(page, 'Terminer pause-stop').waitFor();
  await expectNoFaults(page, 'pause');

  await simulator.rides.cancel();
  await simulator.rides.startPickup();
  await page.goto('/');
  await button(page, 'Activer pause').tap();
  await expectNoFaults(page, 'question');
  await button(page, 'Oui').tap();
  await button(page, 'Terminer Pause-stop').waitFor();
  await expectNoFaults(page, 'pause of a street pickup');
});

test('the open keyboard leaves the button below the last field in view', async ({ page }) => {
  await signIn(page);
  await openScreen(page, 'EditPassword');
  await field(page, 'Nouveau mot de passe').fill('abcd');
  await page.setViewportSize({ width: 412, height: 480 });
  await field(page, 'Confirmer le mot de passe').tap();
  await expect(button(page, 'Suivant')).toBeInViewport({ ratio: 1 });
});
