// A phone on which the demo driver has signed in before, with everything allowed that the app asks for.
import type { Page } from '@playwright/test';
import { button } from './find';

export const allowed = {
  permissions: ['geolocation', 'notifications', 'microphone'],
  geolocation: { latitude: 6.3725, longitude: 2.4163 },
};

export async function signIn(page: Page): Promise<void> {
  await page.goto('/development');
  await button(page, 'Se connecter').tap();
  await button(page, 'Déconnexion').waitFor();
}

/** The app speaks this language from its next start on. */
export async function chooseLanguage(page: Page, language: 'fr' | 'en'): Promise<void> {
  // By then it has made its store.
  await page.locator('[data-screen]').first().waitFor({ state: 'attached' });
  await page.evaluate(async language => {
    const request = indexedDB.open('phone');
    await new Promise(done => (request.onsuccess = done));
    const change = request.result.transaction('preferences', 'readwrite');
    change.objectStore('preferences').put(language, 'language');
    await new Promise(done => (change.oncomplete = done));
  }, language);
}
