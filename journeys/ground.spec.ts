// What everything else stands on: live documents, also after a restart, and what becomes of failed back-end calls.
import { once } from 'node:events';
import { connect, createServer } from 'node:net';
import type { AddressInfo } from 'node:net';
import { role } from './find';
import { expect, startApp, test } from './fixtures';
import { load } from './modules';

test('what the back end writes appears at once', async ({ page, simulator }) => {
  await page.goto('/development');
  const newest = role(page, 'status');
  await expect(newest).not.toBeEmpty();
  await simulator.messages.notify({ kind: 'information', text: 'Kɔjó vous attend à l’Étoile Rouge 🛵' });
  await expect(newest).toContainText('Kɔjó vous attend à l’Étoile Rouge 🛵');
});

/** An address that stays when the server behind it is replaced; without one it breaks every line. */
async function openDoor() {
  let port = 0;
  const door = createServer(phone => {
    const server = connect(port, 'localhost');
    phone.pipe(server).pipe(phone);
    for (const [end, other] of [
      [phone, server],
      [server, phone],
    ] as const) {
      end.on('error', () => undefined).on('close', () => other.destroy());
    }
  }).listen(0);
  await once(door, 'listening');
  return {
    address: `http://localhost:${(door.address() as AddressInfo).port}/`,
    leadTo: (address: string) => void (port = Number(new URL(address).port)),
    close: () => door.close(),
  };
}

test('after a restart of the server the page is current again by itself', async ({ page }) => {
  const door = await openDoor();
  const before = await startApp();
  door.leadTo(before.address);
  await page.route('**/cleardot.gif*', route => route.abort());
  await page.goto(`${door.address}development`);
  const newest = role(page, 'status');
  await before.simulator.messages.notify({ kind: 'information', text: 'Avant' });
  await expect(newest).toContainText('Avant');

  await before.stop();
  const after = await startApp();
  door.leadTo(after.address);
  await after.simulator.messages.notify({ kind: 'information', text: 'Après' });
  await expect(newest).toContainText('Après');
  await after.stop();
  door.close();
});

test('a failed call tells its caller what happened', async ({ page, simulator }) => {
  await page.goto('/development');
  const http = await load(page, 'data/http');
  const ask = async (operation: 'getUserData' | 'getCurrentCourse') =>
    (await load(page, 'data/client')).evaluate(
      async ({ client }, { operation, http: { HttpFailure } }) => {
        const call = operation === 'getUserData' ? client.getUserData() : client.getCurrentCourse({ conducteur: 1 });
        return call.then(
          reply => ({ reply }),
          error =>
            error instanceof HttpFailure ? { status: error.status, said: error.said } : { error: error.message },
        );
      },
      { operation, http },
    );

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
