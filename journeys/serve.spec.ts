// The server for real use: the built app, and the services behind it.
import { fork, spawnSync } from 'node:child_process';
import type { ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { createServer, get } from 'node:http';
import type { IncomingMessage, Server } from 'node:http';
import { mkdtemp, rm, symlink, writeFile } from 'node:fs/promises';
import { connect } from 'node:net';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { io } from 'socket.io-client';
import { expect, test } from './fixtures';

const VOICE = { id: 'a1'.repeat(16), certificate: 'b2'.repeat(16) };

let services: Server;
let asked: IncomingMessage[];
let web: ChildProcess;
let own: string;
let log: string;

async function startWeb(settings: Record<string, string>, folder = '.cache/app') {
  web = fork('scripts/serve.mjs', [folder], {
    stdio: ['ignore', 'ignore', 'pipe', 'ipc'],
    env: { ...process.env, PORT: '0', ...settings },
  });
  log = '';
  web.stderr!.on('data', line => (log += line));
  [own] = (await once(web, 'message')) as [string];
}

test.use({ serviceWorkers: 'allow' });

test.beforeEach(async ({ address }) => {
  asked = [];
  services = createServer((request, response) => {
    asked.push(request);
    const { searchParams, pathname } = new URL(request.url!, address);
    // A service may answer anything.
    if (searchParams.has('answer')) response.socket!.end(`HTTP/1.1 ${searchParams.get('answer')}\r\n\r\n{}`);
    else if (request.headers.authorization === 'Bearer ended') response.writeHead(498).end();
    else if (pathname === '/v2/me') response.end('{"id":7}');
    else if (pathname.endsWith('/slow')) setTimeout(() => response.end('{}'), 300);
    else if (!pathname.includes('distancematrix')) response.end('{}');
  }).listen(0);
  await once(services, 'listening');
  const base = `http://localhost:${(services.address() as AddressInfo).port}`;
  await startWeb({
    API_ADDRESS: `${base}/v2/`,
    MAPS_ADDRESS: `${base}/maps`,
    MAPS_KEY: 'secret key',
    VOICE_APP_ID: VOICE.id,
    VOICE_CERTIFICATE: VOICE.certificate,
    SOCKET_ADDRESS: `${address}socket.io`,
  });
});
test.afterEach(() => {
  web.kill();
  services.close();
});

/** Unlike fetch, it sends the path and the headers as they are. */
async function ask(path: string, headers = {}) {
  const [reply] = (await once(get(own, { path, headers }), 'response')) as [IncomingMessage];
  reply.resume();
  return reply;
}

test('other machines do not reach it past the web server', async () => {
  // Another address of this machine stands for theirs.
  const isReached = await fetch(own.replace('localhost', '127.0.0.2')).then(Boolean, () => false);
  expect(isReached).toBe(false);
});

test('the session goes to the back end only, and the map key comes from the server', async () => {
  const ofDriver = {
    authorization: 'Bearer token',
    cookie: 'a=b',
    'x-real-ip': '192.0.2.1',
    forwarded: 'for=192.0.2.1',
  };
  const headers = { ...ofDriver, 'x-forwarded-for': '192.0.2.1', accept: 'application/json' };
  await ask('/api/me?x=1', headers);
  await ask('/maps/api/directions/json?origin=a%20b&key=mine', headers);
  expect(asked.map(({ url }) => url)).toEqual(['/v2/me?x=1', '/maps/directions/json?origin=a+b&key=secret+key']);
  expect(asked[0]!.headers).toMatchObject(ofDriver);
  expect(asked[0]!.headers['x-forwarded-for']).toMatch(/^192\.0\.2\.1, .*(127\.0\.0\.1|::1)$/);
  expect(Object.keys(asked[1]!.headers).sort()).toEqual(['accept', 'connection', 'host']);
  expect((await ask('/geocoding/photon/reverse')).statusCode).toBe(503);
});

test('the channel of a call is signed for drivers who are signed in, and for five minutes', async () => {
  const sign = (authorization: string, channel = 'c3') =>
    fetch(`${own}voice/token?channel=${channel}`, { headers: { authorization } });
  const { token } = await (await sign('Bearer token')).json();
  expect(asked.map(({ url, headers }) => [url, headers.authorization])).toEqual([['/v2/me', 'Bearer token']]);
  expect(token.slice(0, 35)).toBe(`006${VOICE.id}`);
  const content = Buffer.from(token.slice(35), 'base64');
  // Behind the signature and two sums: a salt, an end, and the rights with an end each.
  const rights = content.subarray(2 + content.readUInt16LE(0) + 8 + 2);
  expect(rights.readUInt16LE(8)).toBe(4);
  expect(Math.abs(rights.readUInt32LE(12) - Date.now() / 1000 - 300)).toBeLessThan(10);
  expect((await sign('Bearer ended')).status).toBe(401);
  expect((await sign('Bearer token', 'a%20b')).status).toBe(400);
});

for (const [what, answer] of Object.entries({
  'a page': '200 OK\r\nContent-Type: text/html\r\n\r\n<h1>Maintenance</h1>',
  'somebody without an id': '200 OK\r\n\r\n{}',
  'the way to another page': '302 Found\r\nLocation: /v2/me\r\n\r\n',
})) {
  test(`no channel is signed when the back end answers with ${what}`, async () => {
    services.removeAllListeners('request');
    services.once('request', ({ socket }) => socket.end(`HTTP/1.1 ${answer}`));
    services.on('request', (_, response) => response.end('{"id":7}'));
    expect((await ask('/voice/token?channel=c3', { authorization: 'Bearer stranger' })).statusCode).toBe(502);
  });
}

test('the map platform is asked only what the app needs, and only its content reaches the phone', async () => {
  for (const path of ['geocode/json', 'place/photo', 'directions/json/', 'directions/xml']) {
    expect((await ask(`/maps/api/${path}?x=1`)).statusCode, path).toBe(404);
  }
  expect(asked).toEqual([]);
  const answers = ['200 OK\r\nSet-Cookie: a=b\r\nContent-Type: image/png', '302 Found\r\nLocation: /?key=secret'];
  const replies = [];
  for (const answer of answers) replies.push(await ask(`/maps/api/staticmap?answer=${encodeURIComponent(answer)}`));
  expect(replies.map(({ statusCode }) => statusCode)).toEqual([200, 502]);
  expect(replies[0]!.headers).toMatchObject({ 'content-type': 'image/png' });
  for (const { headers } of replies) expect(JSON.stringify(headers)).not.toMatch(/cookie|location|secret/);
});

test('a connection to the back end is given up before the back end does so', async () => {
  services.prependListener('request', (_, response) => response.setHeader('Keep-Alive', 'timeout=1'));
  await ask('/api/me');
  await expect.poll(() => asked[0]!.socket.destroyed, { timeout: 4000 }).toBe(true);
});

test('nothing but the service itself is reached, and what it answers is never a page of ours', async () => {
  const crooked = ['../admin', '%2E%2e/admin', 'x\\..\\..\\admin', 'x/..?y', '..#', 'x%2f..%2f..%2fadmin', '..;/admin'];
  for (const path of crooked) expect((await ask(`/maps/api/${path}`)).statusCode, path).toBe(404);
  expect(asked).toEqual([]);
  expect((await ask('/api/files/page.html')).headers['content-security-policy']).toContain('sandbox');
  // Nor any file beside the app's own.
  for (const path of ['http://app/../../../package.json', '/..%2fpackage.json', '/../package.json']) {
    expect((await ask(path)).statusCode, path).toBe(404);
  }
});

test('whatever one phone asks and a service answers, the others are served', async () => {
  await fetch(`${own}api/me`, { headers: { Trailer: 'x' } });
  expect(asked).toHaveLength(1);
  const answers = ['200 OK\r\nTrailer: x\r\nContent-Length: 2', '099 Odd\r\nContent-Length: 2', 'nonsense'];
  const statuses = [];
  for (const answer of answers) {
    statuses.push((await ask(`/api/me?answer=${encodeURIComponent(answer)}`)).statusCode);
    expect((await ask('/api/me')).statusCode, answer).toBe(200);
  }
  expect(statuses).toEqual([200, 502, 502]);
  // What nobody foresaw would stand there.
  expect(log).not.toContain(' at ');
});

test('a service that says nothing is given up, and the log tells of it without any key', async () => {
  web.kill();
  const base = `http://localhost:${(services.address() as AddressInfo).port}`;
  await startWeb({ API_ADDRESS: base, MAPS_ADDRESS: `${base}/maps`, MAPS_KEY: 'secret key', SERVICE_TIMEOUT: '1' });
  const phone = fetch(`${own}maps/api/distancematrix/json?key=mine`, { headers: { Authorization: 'Bearer token' } });
  expect((await phone).status).toBe(502);
  await expect.poll(() => log).toMatch(/ \/maps\/api failed: ETIMEDOUT\n$/);
  expect(log).not.toMatch(/secret|mine|token/);
  await expect.poll(() => asked[0]!.socket.destroyed).toBe(true);
  const errand = fetch(`${own}api/distancematrix`, { method: 'POST', headers: { 'Idempotency-Key': 'a1' } });
  expect((await errand).status).toBe(500);
});

for (const [setting, value, sentence] of [
  ['API_ADDRESS', 'api.example.bj', 'API_ADDRESS has to be a whole address, like https://api.example.bj'],
  ['PORT', 'abc', 'PORT has to be a number up to 65535, and is "abc".'],
] as const) {
  test(`a wrong ${setting} is told at the start, and not to the first driver`, () => {
    const options = {
      env: { ...process.env, PORT: '0', [setting]: value },
      encoding: 'utf8',
      timeout: 10_000,
    } as const;
    const { status, stderr } = spawnSync(process.execPath, ['scripts/serve.mjs', '.cache/app'], options);
    expect([status, stderr]).toEqual([1, `${sentence}\n`]);
  });
}

test('a server that is stopped takes nothing new, and ends what is under way', async () => {
  const socket = io(own, { path: '/socket.io', transports: ['websocket'] });
  await expect.poll(() => socket.connected).toBe(true);
  // A web server before it has the next request on its way on each connection, for a phone's socket, too.
  const begin = (path: string, headers = '') => {
    const connection = connect(Number(new URL(own).port), 'localhost');
    connection.write(`GET ${path} HTTP/1.1\r\nHost: app\r\n${headers}`);
    return connection;
  };
  const busy = begin('/api/me');
  const upgrade = `Connection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: ${'A'.repeat(22)}==\r\n`;
  const back = begin('/socket.io/?EIO=4&transport=websocket', upgrade);
  const last = ask('/api/slow');
  await expect.poll(() => asked.length).toBe(1);
  const ended = once(web, 'exit');
  web.kill('SIGTERM');
  await expect.poll(() => fetch(own).then(Boolean, () => false)).toBe(false);
  busy.write('\r\n');
  expect(String(await once(busy, 'data'))).toMatch(/^HTTP\/1.1 200 OK\r\n[^]*Connection: close\r\n/);
  back.write('\r\n');
  expect(await text(back)).toBe('');
  expect((await last).statusCode).toBe(200);
  expect(await ended).toEqual([0, null]);
  socket.close();
});

test('a file that cannot be read is a fault of the server, and the log tells of it', async () => {
  web.kill();
  const folder = await mkdtemp(join(tmpdir(), 'files-'));
  await Promise.all(['index.html', 'headers.json'].map(name => writeFile(join(folder, name), '{}')));
  await symlink('loop.js', join(folder, 'loop.js'));
  await startWeb({}, folder);
  const statuses = [];
  for (const path of ['/', '/loop.js', '/other.js', '/api/%']) statuses.push((await ask(path)).statusCode);
  expect(statuses).toEqual([200, 500, 404, 503]);
  await expect.poll(() => log).toContain(" The app's files cannot be read: ELOOP\n");
  await rm(folder, { recursive: true });
});

test('an accepted ride is joined through it', async ({ simulator }) => {
  const socket = io(own, { path: '/socket.io', transports: ['websocket'] });
  socket.emit('join-course', { user: 1, courseId: 2 });
  await expect.poll(() => simulator.network.joined()).toEqual([{ user: 1, courseId: 2 }]);
  socket.close();
});

test('a phone that loses its network while it asks leaves nothing behind, and the others alone', async () => {
  const request = 'GET /api/distancematrix HTTP/1.1\r\nHost: app\r\n';
  for (const [i, rest] of ['\r\n', 'Connection: Upgrade\r\nUpgrade: websocket\r\n\r\n'].entries()) {
    const phone = connect(Number(new URL(own).port), 'localhost');
    phone.write(request + rest);
    await expect.poll(() => asked.length).toBe(i + 1);
    phone.resetAndDestroy();
    await expect.poll(() => asked[i]!.socket.destroyed).toBe(true);
  }
  expect((await ask('/api/me')).statusCode).toBe(200);
});

test('what must happen once does so, and its reply waits for a phone that has lost its line', async () => {
  const send = (path: string, body = '{}') => {
    const phone = connect(Number(new URL(own).port), 'localhost');
    const headers = ['Host: app', 'Authorization: Bearer token', 'Idempotency-Key: a1', 'Content-Length: 2'];
    phone.write(`POST ${path} HTTP/1.1\r\n${headers.join('\r\n')}\r\n\r\n${body}`);
    return phone;
  };
  // Half an upload is none.
  const half = send('/api/slow', '{');
  await ask('/api/me');
  half.resetAndDestroy();
  const first = send('/api/slow');
  await expect.poll(() => asked.length).toBe(2);
  first.resetAndDestroy();
  const question = ask('/api/me', { authorization: 'Bearer token', 'after-errand': 'a1' });
  const [reply] = await once(send('/api/slow'), 'data');
  expect(String(reply)).toMatch(/^HTTP\/1.1 200 OK\r\n[^]*\r\n\r\n(2\r\n)?{}/);
  expect((await question).statusCode).toBe(200);
  expect(asked.map(({ url }) => url)).toEqual(['/v2/me', '/v2/slow', '/v2/me']);
  expect(log.split('\n').filter(line => line.includes('failed'))).toEqual([]);

  // By 502 to 504 the phone would keep its id, and hear the same again.
  const fail = async (id: string, path: string) => {
    const { status, headers } = await fetch(own + path, { method: 'POST', headers: { 'Idempotency-Key': id } });
    return [status, headers.get('status-text')];
  };
  expect(await fail('a2', `api/me?answer=${encodeURIComponent('503 Away\r\nContent-Length: 2')}`)).toEqual([
    500,
    'Away',
  ]);
  services.close();
  services.closeAllConnections();
  expect(await fail('a3', 'api/me')).toEqual([500, null]);
  await expect.poll(() => log).toMatch(/ \/api failed: ECONNREFUSED\n$/);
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
  expect(screen['content-security-policy']).toMatch(/^default-src 'none'; script-src 'self'( 'sha256-[^ ]+'){3};/);
  // What a phone has of it already does not come again.
  expect((await ask('/', { 'if-none-match': screen.etag, 'accept-encoding': 'br' })).statusCode).toBe(304);
});
