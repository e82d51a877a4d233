// A phone on which the demo driver has signed in before, with everything allowed that the app asks for.
import type { Page } from '@playwright/test';
import { button, label, screen, text } from './find';
import { kept } from './modules';
import { pass, read } from './time';

export const allowed = {
  permissions: ['geolocation', 'notifications', 'microphone'],
  geolocation: { latitude: 6.3725, longitude: 2.4163 },
};

/** The phone has known the demo driver for long: from now on the app opens signed in, here at this address. */
export async function signIn(page: Page, address = '/development'): Promise<void> {
  const driver = { indicatifTel: '+229', username: '0161000001', password: 'demo1234' };
  const reply = await page.request.post('/api/auth/login/zentaxi', { data: driver });
  // A page without the app.
  await page.goto('/simulator/log');
  await kept(page, 'user', await reply.text());
  await kept(page, 'logged_in', true);
  await page.goto(address);
}

/** What the sign-in page asks for, typed and sent; all accounts of the simulator have the same password. */
export async function fillSignIn(page: Page, phone: string): Promise<void> {
  await label(page, 'Numéro de téléphone').fill(phone);
  await label(page, 'Mot de passe', { exact: true }).fill('demo1234');
  await button(screen(page, 'LoginPage'), 'Connexion').tap();
}

/** Any other account of the simulator signs in as people do. */
export async function signInAs(page: Page, phone: string): Promise<void> {
  await page.goto('/login');
  await fillSignIn(page, phone);
  await screen(page, 'HomePage').waitFor();
}

/** Answers the questions on travel habits, and reads that the answers were taken. */
export async function tellHabits(page: Page): Promise<void> {
  const answers = ['Conducteur moto', 'Une femme', ...Array<string>(6).fill("Selon l'envie")];
  for (const answer of answers) await button(screen(page, 'PreferencesUpdaterPage'), answer).tap();
  await read(page, 'Préférences mis à jour avec succès');
}

/** Takes the ride that is offered, and sees that it worked: the message may have gone by the time a busy machine looks. */
export async function acceptRide(page: Page): Promise<void> {
  const accepted = text(page, 'Demande de course acceptée').or(button(page, 'Je suis là')).first();
  // The app waits five seconds for the answer, which a machine under full load may miss: the driver taps again.
  const isHeard = () =>
    accepted.waitFor({ timeout: 8000 }).then(
      () => true,
      () => false,
    );
  do await button(page, 'Accepter').tap();
  while (!(await isHeard()));
  await pass(page, 5);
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
