// A phone on which the demo driver has signed in before, with everything allowed that the app asks for.
import type { Page } from '@playwright/test';
import { button, field, label, screen } from './find';
import { expect } from './fixtures';
import { kept } from './modules';
import { read } from './time';

export const allowed = {
  permissions: ['geolocation', 'notifications', 'microphone'],
  geolocation: { latitude: 6.3725, longitude: 2.4163 },
};

/** The phone has known the demo driver for long: from now on the app opens signed in, here at this address. */
export async function signIn(page: Page, address = '/development'): Promise<void> {
  const driver = { indicatifTel: '+229', username: '0161000001', password: 'demo1234' };
  const reply = await page.request.post('/api/auth/login/zentaxi', { data: driver });
  await page.request.post('/simulator/calls/remember', { data: { user: await reply.text(), logged_in: true } });
  await page.goto(address);
  // A journey that went on at once might not leave the phone the time to remember it.
  if (!address.startsWith('/simulator')) await page.locator('[data-screen]').first().waitFor({ state: 'attached' });
}

/** The same driver on the home screen, with its map. */
export async function openHome(page: Page): Promise<void> {
  await signIn(page);
  await button(page, 'HomePage').tap();
  await page.locator('[data-map=loaded]').waitFor();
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

/** Fills a field that opens the search for a place. */
export async function chooseCity(page: Page, name: string, words: string): Promise<void> {
  await field(page, name).tap();
  await label(page, 'Tapez un lieu').fill(words);
  await button(screen(page, 'AutoplexionPlace'), new RegExp(words)).first().tap();
  await expect(field(page, name)).toHaveValue(new RegExp(words));
}

/** Answers the questions on travel habits, and reads that the answers were taken. */
export async function tellHabits(page: Page): Promise<void> {
  const answers = ['Conducteur moto', 'Une femme', ...Array<string>(6).fill("Selon l'envie")];
  for (const answer of answers) await button(screen(page, 'PreferencesUpdaterPage'), answer).tap();
  await read(page, 'Préférences mis à jour avec succès');
}

/** Takes the ride that is offered, and reads that it worked. */
export async function acceptRide(page: Page): Promise<void> {
  await button(page, 'Accepter').tap();
  await read(page, 'Demande de course acceptée');
}

/** The app speaks this language from its next start on. */
export const chooseLanguage = (page: Page, language: 'fr' | 'en'): Promise<unknown> => kept(page, 'language', language);
