// Who the others are, and how everybody travels.
import { allowed, signInAs } from './driver';
import { bodies, button, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { pass, read } from './time';

test.use(allowed);

test('a new driver answers eight questions with eight taps, and is never asked again', async ({ page, simulator }) => {
  await signInAs(page, '0161000002');
  const questions = screen(page, 'PreferencesUpdaterPage');
  const step = (number: number) => expect(text(questions, `Étape ${number} sur 8`)).toBeVisible();
  const sent = watchRequests(page, '/preferences');
  const puts = () => bodies(sent.filter(request => request.method() === 'PUT'));
  await step(1);
  await expect(questions.locator('section button')).toHaveCount(4);

  // A quick hand taps twice.
  await questions.locator('section button').first().waitFor();
  const { x, y, width, height } = (await button(questions, 'Conducteur moto').boundingBox())!;
  for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(x + width / 2, y + height / 2);
  await step(2);
  await page.waitForTimeout(600);
  await step(2);
  await button(questions, 'Retourner au menu principal').tap();
  await step(1);

  const answers = ['Conducteur moto', 'Une femme', "Selon l'envie", 'Oui, toujours', 'Non, jamais', "Selon l'envie"];
  for (const answer of [...answers, 'Oui, toujours']) await button(questions, answer).tap();
  await step(8);
  await simulator.network.nextAnswer({ path: '/preferences', status: 500 });
  await button(questions, 'Non, jamais').tap();
  await read(page, 'Une erreur est survenue lors de la mise à jour des préférences.');
  await step(8);
  await button(questions, 'Non, jamais').tap();
  await text(page, 'Préférences mis à jour avec succès').waitFor();
  expect(await screens(page)).toEqual(['HomePage', 'PreferencesUpdaterPage']);
  await pass(page, 5);
  await expect.poll(() => screens(page)).toEqual(['HomePage', 'ForceUpdateProfilIdentity']);
  const body = {
    userType: 'CONDUCTEUR',
    genre: 'F',
    enjoyMusicInCar: 'DEPEND',
    discussInCar: 'ALWAYS',
    smokeInCar: 'NEVER',
    eatInCar: 'DEPEND',
    acceptPeopleDisabilities: 'ALWAYS',
    tolerateStops: 'NEVER',
  };
  expect(puts()).toEqual([body, body]);
});
