// What everything else stands on: live documents, also after a restart, and what becomes of failed back-end calls.
import { role } from './find';
import { expect, startApp, test } from './fixtures';

test('what the back end writes appears at once', async ({ page, simulator }) => {
  await page.goto('/development');
  const newest = role(page, 'status');
  await expect(newest).not.toBeEmpty();
  await simulator.messages.notify({ kind: 'information', text: 'Kɔjó vous attend à l’Étoile Rouge 🛵' });
  await expect(newest).toContainText('Kɔjó vous attend à l’Étoile Rouge 🛵');
});

test('after a restart of the server the page is current again by itself', async ({ page }) => {
  const before = await startApp();
  await page.route('**/cleardot.gif*', route => route.abort());
  await page.goto(`${before.address}development`);
  const newest = role(page, 'status');
  await before.simulator.messages.notify({ kind: 'information', text: 'Avant' });
  await expect(newest).toContainText('Avant');

  await before.stop();
  const after = await startApp(new URL(before.address).port);
  await after.simulator.messages.notify({ kind: 'information', text: 'Après' });
  await expect(newest).toContainText('Après', { timeout: 45_000 });
  await after.stop();
});

test('a failed call tells its caller what happened', async ({ page, simulator }) => {
  await page.goto('/development');
  const ask = (operation: 'getUserData' | 'getCurrentCourse') =>
    page.evaluate(async operation => {
      const load = (name: string) => import(`/simulator/src/data/${name}.ts`);
      const { client }: typeof import('../src/data/client') = await load('client');
      const { HttpFailure }: typeof import('../src/data/http') = await load('http');
      const call = operation === 'getUserData' ? client.getUserData() : client.getCurrentCourse({ conducteur: 1 });
      return call.then(
        reply => ({ reply }),
        error => (error instanceof HttpFailure ? { status: error.status, said: error.said } : { error: error.message }),
      );
    }, operation);

  // Nobody is signed in: the back end itself refuses.
  expect(await ask('getUserData')).toEqual({ status: 401, said: expect.stringMatching(/\w/) });
  await simulator.network.nextAnswer({
    path: '/me',
    status: 409,
    body: { message: 'Vous avez déjà une course en cours.' },
  });
  expect(await ask('getUserData')).toEqual({ status: 409, said: 'Vous avez déjà une course en cours.' });
  await simulator.network.nextAnswer({ path: '/me', none: true });
  expect(await ask('getUserData')).toEqual({ status: undefined, said: undefined });
  // An empty body is no ride, but never an account.
  await simulator.network.nextAnswer({ path: '/conducteur/course-encours', status: 200 });
  expect(await ask('getCurrentCourse')).toEqual({ reply: undefined });
  await simulator.network.nextAnswer({ path: '/me', status: 200 });
  expect(await ask('getUserData')).toEqual({ error: expect.stringContaining('GET /me') });
});
