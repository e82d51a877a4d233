// The simulator's own promises: one port for everything, chosen answers, and a log that tells no secret.
import { randomUUID } from 'node:crypto';
import { allowed, signIn } from './driver';
import { role, screen } from './find';
import { expect, test } from './fixtures';
import { BEGINNING } from './time';

test('the app knows that it talks to the simulator', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('html')).toHaveAttribute('data-simulator', 'on');
  await expect(page.locator('#root')).not.toBeEmpty();
});

test('a chosen answer is given once, and the log tells neither query nor numbers', async ({ page, simulator }) => {
  await page.goto('/simulator/log');
  const ask = (path: string) =>
    page.evaluate(
      path =>
        fetch(path).then(
          async reply => [reply.status, await reply.text()],
          () => 'no answer',
        ),
      path,
    );
  await simulator.network.nextAnswer({ path: '/me', status: 409, body: { message: 'Déjà fait' } });
  await simulator.network.nextAnswer({ path: '/users/0161000001', none: true });
  expect(await ask('/api/me?token=secret')).toEqual([409, '{"message":"Déjà fait"}']);
  expect(await ask('/api/users/0161000001')).toBe('no answer');
  const later = (await ask('/api/me')) as [number, string];
  expect(later[0]).not.toBe(409);

  const log = await simulator.network.log();
  expect(log.slice(-3).map(({ path, status }) => [path, status])).toEqual([
    ['/api/me', 409],
    ['/api/users/…', 0],
    ['/api/me', later[0]],
  ]);
});

test('an answer can get lost once the work is done, and a request can arrive twice', async ({ address, simulator }) => {
  const api = async (method: string, path: string, body: object, token = '') => {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    return fetch(`${address}api${path}`, { method, headers, body: JSON.stringify(body) });
  };
  const { accounts, password } = await simulator.accounts.demo();
  const driver = { indicatifTel: '+229', username: accounts[0].phone, password };
  const { tokenSalt } = await (await api('POST', '/auth/login/zentaxi', driver)).json();

  await simulator.network.nextAnswer({ path: '/change-online-status', lost: true });
  await expect(api('PUT', '/change-online-status', { online: true }, tokenSalt)).rejects.toThrow();
  expect((await simulator.state()).driver.online).toBe(true);

  const before = (await simulator.rides.all()).length;
  const START = '/initiate-course/without-demande';
  await simulator.network.nextAnswer({ path: START, twice: true });
  const place = { latitude: 6.3725, longitude: 2.4163 };
  const reply = await api('POST', START, { lieuDepart: place, tel: '0162000001', type: 'ZEM' }, tokenSalt);
  expect(reply.status).toBe(409);
  await expect.poll(() => simulator.rides.all()).toHaveLength(before + 1);
});

test('a browser asks again when the line closes, and what carries an id is done once all the same', async ({
  page,
  simulator,
}) => {
  const { accounts, password } = await simulator.accounts.demo();
  await simulator.wallet.set({ balance: 5000 });
  await page.goto('/simulator/log');
  const withdraw = (more: object) =>
    page.evaluate(
      async ([driver, more]) => {
        const post = (path: string, body: object, headers = {}) =>
          fetch(`/api${path}`, { method: 'POST', headers, body: JSON.stringify(body) });
        const { tokenSalt } = await (await post('/auth/login/zentaxi', driver)).json();
        const headers = { Authorization: `Bearer ${tokenSalt}`, ...more };
        return (await post('/wallet/demande-virement', { montant: 500 }, headers)).status;
      },
      [{ indicatifTel: '+229', username: accounts[0].phone, password }, more] as const,
    );
  for (const [more, done] of [
    [{}, 2],
    [{ 'Idempotency-Key': randomUUID() }, 3],
  ] as const) {
    await simulator.network.nextAnswer({ path: '/wallet/demande-virement', closed: true });
    expect(await withdraw(more)).toBe(200);
    expect(await simulator.wallet.waiting()).toHaveLength(done);
  }
});

test.describe('a reset', () => {
  test.use(allowed);

  test('leaves nothing in the future, whatever time has passed before', async ({ page, simulator }) => {
    await simulator.passTime({ seconds: 86_400 });
    await simulator.reset({ at: BEGINNING, settings: { logoTime: 1 } });
    await signIn(page, '/messages');
    await simulator.messages.notify({ kind: 'information', text: 'Le pont est fermé ce soir.', quiet: true });
    await expect(role(screen(page, 'Inbox'), 'listitem').first()).toContainText('Le pont est fermé ce soir.');
  });
});
