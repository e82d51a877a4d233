// The simulator's own promises: one port for everything, chosen answers, and a log that tells no secret.
import { expect, test } from './fixtures';

test('the app knows that it talks to the simulator', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('html')).toHaveAttribute('data-simulator', 'on');
  await expect(page.locator('#root')).not.toBeEmpty();
});

test('a chosen answer is given once, and the log tells neither query nor numbers', async ({ page, simulator }) => {
  await page.goto('/simulator');
  const ask = (path: string) =>
    page.evaluate(
      path =>
        fetch(path).then(
          async reply => [reply.status, await reply.text()],
          () => 'no answer',
        ),
      path,
    );
  await simulator.nextAnswer({ path: '/me', status: 409, body: { message: 'Déjà fait' } });
  await simulator.nextAnswer({ path: '/users/0161000001', none: true });
  expect(await ask('/api/me?token=secret')).toEqual([409, '{"message":"Déjà fait"}']);
  expect(await ask('/api/users/0161000001')).toBe('no answer');
  const later = (await ask('/api/me')) as [number, string];
  expect(later[0]).not.toBe(409);

  const log = await simulator.log();
  expect(log.slice(-3).map(({ path, status }) => [path, status])).toEqual([
    ['/api/me', 409],
    ['/api/users/…', 0],
    ['/api/me', later[0]],
  ]);
});
