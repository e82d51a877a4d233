// A day's work in pictures: the offers, rides and street pickups that the development page cannot show as they happen.
import type { Page } from '@playwright/test';
import { allowed, chooseLanguage, signIn } from '../../journeys/driver';
import { button, role, screen, text } from '../../journeys/find';
import { test } from '../../journeys/fixtures';
import { pass } from '../../journeys/time';
import { languages, openAlbum, phones } from './album';

test.use({ ...allowed, contextOptions: { reducedMotion: 'reduce' } });

const LONG = 'Pharmacie Camp Guézo, Boulevard Saint-Michel, Avenue Clozel prolongée, Cotonou';
const from = 'Place de l’Étoile Rouge, Cotonou';
const to = 'Marché Dantokpa, Cotonou';

/** The buttons at the lower edge do not take a tap in the first moment. */
async function act(page: Page, at: number): Promise<void> {
  await page.waitForTimeout(800);
  await role(role(page, 'group'), 'button').nth(at).tap();
}
async function agree(page: Page): Promise<void> {
  await role(role(page, 'dialog'), 'button').last().tap();
  await role(page, 'dialog').waitFor({ state: 'detached' });
}

for (const [width, height] of phones) {
  for (const language of languages) {
    test(`${language} ${width} at work`, async ({ page, simulator }, info) => {
      await page.setViewportSize({ width, height });
      await signIn(page);
      await chooseLanguage(page, language);
      await simulator.accounts.set({ online: true });
      const album = openAlbum(page, info);
      const accept = language === 'fr' ? 'Accepter' : 'Accept';

      const offers = {
        'an offer by the hour': { from, to, hourly: true },
        'a planned offer': { from, to, inMinutes: 24 * 60 },
        'a far offer': { from: 'Carrefour Kpota, Abomey-Calavi', to: 'PK3, Akpakpa', cash: false },
        'an offer': { from, to, reduction: 100 },
      };
      for (const [name, offer] of Object.entries(offers)) {
        await page.goto('/');
        await role(page, 'switch').waitFor();
        await simulator.rides.request(offer);
        await button(page, accept).waitFor();
        await album.take(name);
        if (name !== 'an offer') await simulator.rides.cancel();
      }

      await button(page, accept).tap();
      await role(page, 'group').waitFor();
      await album.take('on the way');
      await text(page, from).evaluate((place, name) => (place.textContent = name), LONG);
      await album.take('a long name');
      await act(page, 0);
      await page.waitForTimeout(1500);
      await pass(page, 260);
      await album.take('waiting');
      await act(page, 0);
      await agree(page);
      await page.waitForTimeout(1500);
      await pass(page, 600);
      await album.take('driving');
      await simulator.rides.askPause();
      await page.waitForTimeout(1500);
      await album.take('a pause asked for');
      await act(page, 0);
      await page.waitForTimeout(1500);
      await album.take('a pause');
      await act(page, 0);
      await page.waitForTimeout(1500);
      await act(page, 1);
      await agree(page);
      await page.waitForTimeout(5000);
      await album.take('the end');

      await simulator.rides.startPickup({ to });
      await page.goto('/');
      await role(page, 'group').waitFor();
      await album.take('a street pickup');
      await act(page, 1);
      await agree(page);
      await page.waitForTimeout(1500);
      await album.take('its pause');
      await act(page, 0);
      await agree(page);
      await page.waitForTimeout(1500);
      await act(page, 0);
      await agree(page);
      await screen(page, 'PickupDetails').waitFor();
      await album.take('its end');
      await album.close();
    });
  }
}
