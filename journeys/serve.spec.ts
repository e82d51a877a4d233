// The server for real use: the built app, and the services behind it.
import { fork } from 'node:child_process';
import type { ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { createServer, get } from 'node:http';
import type { IncomingMessage, Server } from 'node:http';
import { connect } from 'node:net';
import type { AddressInfo } from 'node:net';
import { io } from 'socket.io-client';
import { expect, test } from './fixtures';

let services: Server;
let asked: IncomingMessage[];
let web: ChildProcess;
let own: string;

test.beforeEach(async ({ address }) => {
  asked = [];
  services = createServer((request, response) => {
    asked.push(request);
    if (request.url !== '/v2/slow') response.end('{}');
  }).listen(0);
  await once(services, 'listening');
  const base = `http://localhost:${(services.address() as AddressInfo).port}`;
  web = fork('scripts/serve.mjs', {
    stdio: ['ignore', 'pipe', 'ignore', 'ipc'],
    env: {
      ...process.env,
      PORT: '0',
      API_ADDRESS: `${base}/v2/`,
      MAPS_ADDRESS: `${base}/maps`,
      MAPS_KEY: 'secret key',
      SOCKET_ADDRESS: `${address}socket.io`,
    },
  });
  [own] = (await once(web, 'message')) as [string];
});
test.afterEach(() => {
  web.kill();
  services.close();
});

test('the session goes to the back end only, and the map key comes from the server', async () => {
  const headers = { Authorization: 'Bearer token', Cookie: 'a=b' };
  await fetch(`${own}api/me?x=1`, { headers });
  await fetch(`${own}maps/api/directions/json?origin=a%20b&key=mine`, { headers });
  expect(asked.map(({ url }) => url)).toEqual(['/v2/me?x=1', '/maps/directions/json?origin=a+b&key=secret+key']);
  expect(asked.map(request => request.headers.authorization)).toEqual(['Bearer token', undefined]);
  expect(asked[1]!.headers.cookie).toBeUndefined();
  expect(asked[0]!.headers['x-forwarded-for']).toMatch(/127\.0\.0\.1|::1/);
  expect((await fetch(`${own}geocoding/photon/reverse`)).status).toBe(503);
});

test('nothing but the service itself is reached, and what it answers is never a page of ours', async () => {
  const ask = async (path: string) => {
    const [reply] = (await once(get(own, { path }), 'response')) as [IncomingMessage];
    reply.resume();
    return reply;
  };
  for (const path of ['/maps/api/../admin', '/maps/api/%2E%2e/admin', '/maps/api/x\\..\\..\\admin', '/api/x/..?y']) {
    expect((await ask(path)).statusCode, path).toBe(400);
  }
  expect(asked).toEqual([]);
  expect((await ask('/api/files/page.html')).headers['content-security-policy']).toContain('sandbox');
  // Nor any file beside the app's own.
  expect((await ask('http://app/../../../package.json')).statusCode).toBe(404);
});

test('an accepted ride is joined through it', async ({ simulator }) => {
  const socket = io(own, { path: '/socket.io', transports: ['websocket'] });
  socket.emit('join-course', { user: 1, courseId: 2 });
  await expect.poll(() => simulator.network.joined()).toEqual([{ user: 1, courseId: 2 }]);
  socket.close();
});

test('a phone that loses its network while it connects leaves the others alone', async () => {
  const phone = connect(Number(new URL(own).port), 'localhost');
  phone.write('GET /api/slow HTTP/1.1\r\nHost: app\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n');
  await expect.poll(() => asked.length).toBe(1);
  phone.resetAndDestroy();
  await once(asked[0]!.socket, 'close');
  expect((await fetch(`${own}api/me`)).status).toBe(200);
});

test('files are packed, and kept for good when their name tells their content', async ({ page }) => {
  const replies = new Map<string, Record<string, string>>();
  page.on('response', reply => void replies.set(new URL(reply.url()).pathname, reply.headers()));
  await page.goto(`${own}some/screen`);
  await expect(page.locator('#root')).not.toBeEmpty();
  const script = [...replies].find(([path]) => /^\/assets\/.*\.js$/.test(path))![1];
  expect(script['content-encoding']).toBe('br');
  expect(script['cache-control']).toContain('immutable');
  const screen = replies.get('/some/screen')!;
  expect(screen['cache-control']).toBe('no-cache');
  expect(screen['content-security-policy']).toMatch(/^default-src 'none'; script-src 'self' 'sha256-[^ ]+';/);
  expect((await fetch(`${own}..%2fpackage.json`)).status).toBe(404);
});
