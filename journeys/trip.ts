// The questions that a driver answers to offer the free seats of a trip.
import type { Page } from '@playwright/test';
import { button, field, label, role, text } from './find';
import { expect } from './fixtures';
import { dayAfter } from './time';

export const next = (page: Page) => button(page, 'Suivant').tap();

async function choosePlace(page: Page, words: string) {
  await button(page, /Rechercher un lieu|Bénin/).tap();
  await label(page, 'Tapez un lieu').fill(words);
  await role(page, 'listitem').first().tap();
  await next(page);
}
/** A tap in the middle of the map finds the name of that place. */
async function tapMap(page: Page, name: string, confirm: string) {
  await page.locator('[data-screen=PublishTravel] [data-map=loaded]').tap();
  await expect(field(page, name)).not.toHaveValue('');
  await button(page, confirm).tap();
}
export async function chooseDepart(page: Page) {
  await choosePlace(page, 'Marché Dantokpa');
  await tapMap(page, 'Rechercher un point de rencontre', 'Confirmer le point de rencontre');
}
export async function chooseArrival(page: Page, words = 'Akpakpa') {
  await choosePlace(page, words);
  await tapMap(page, 'Rechercher un point de dépose', 'Confirmer le point de dépose');
}
export async function chooseDay(page: Page, { name }: ReturnType<typeof dayAfter>) {
  await button(page, name).tap();
  await next(page);
}
export async function chooseHour(page: Page, hour: string) {
  await button(page, /^Heure de/).tap();
  await button(page, new RegExp(`^${hour}`)).tap();
  await next(page);
}

/** Answers a one-off, one-way trip of tomorrow up to the vehicles. */
export async function answerTrip(page: Page, hour = '08 : 15') {
  await button(page, /^Trajets ponctuels/).tap();
  await button(page, /^Aller simple/).tap();
  await chooseDepart(page);
  await chooseArrival(page);
  await next(page);
  await chooseDay(page, dayAfter(1));
  await chooseHour(page, hour);
}
export const acceptPrice = (page: Page) => button(page, "Oui, c'est parfait").tap();
/** From the question on booking to the summary. */
export async function answerOptions(
  page: Page,
  answers: (string | RegExp)[] = [/^Non, je validerai/, /^Bien sûr/, 'Moyen'],
) {
  for (const answer of answers) {
    await role(page, 'radio', answer).tap();
    await next(page);
  }
}
export const publish = (page: Page) => button(page, 'Publier le trajet').tap();
export const expectPublished = (page: Page) =>
  expect(text(page, 'Votre trajet a été publié avec succès')).toBeVisible();
/** From the price to the published trip. */
export async function publishAsSuggested(page: Page) {
  await acceptPrice(page);
  await answerOptions(page);
  await publish(page);
  await expectPublished(page);
}
