// `npm run serve`: serves the built app and forwards the services that a browser cannot reach itself.
import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import http from 'node:http';
import https from 'node:https';
import { posix } from 'node:path';
import rtc from 'agora-token/src/RtcTokenBuilder.js';
import { createProxyServer } from 'httpxy';
import { contentType } from 'mime-types';
import { createErrands, readAll } from './errands.mjs';
import { find } from './names.mjs';

const { RtcTokenBuilder, Role } = rtc;
const env = process.env;
const port = Number(env.PORT ?? 8080);
/** How long a service may say nothing, in ms. */
const patience = Number(env.SERVICE_TIMEOUT ?? 180) * 1000;

/** Our path, the environment variable with the service's address, and what it is. */
const SERVICES = [
  { path: '/api', setting: 'API_ADDRESS', what: 'the REST back end', isOurs: true },
  { path: '/socket.io', setting: 'SOCKET_ADDRESS', what: 'the Socket.IO server, with its path', isOurs: true },
  { path: '/maps/api', setting: 'MAPS_ADDRESS', what: 'the map platform’s web services', key: mapKey },
  { path: '/geocoding', setting: 'GEOCODING_ADDRESS', what: 'the reverse-geocoding service' },
  { path: '/translation', setting: 'TRANSLATION_ADDRESS', what: 'the translation service' },
].map(service => ({ ...service, address: env[service.setting]?.replace(/\/$/, '') }));

/** The map keys never leave this server. */
function mapKey(path) {
  return path.startsWith('/place/') ? (env.MAPS_PLACES_KEY ?? env.MAPS_KEY) : env.MAPS_KEY;
}

const serviceOf = url =>
  SERVICES.find(({ path }) => url === path || (/^[/?]/.test(url.slice(path.length)) && url.startsWith(path)));

function refuse(response, status, message) {
  if (!(response instanceof http.ServerResponse) || response.headersSent) return response.destroy();
  response.writeHead(status, { 'Content-Type': 'application/json' });
  response.end(JSON.stringify({ message }));
}

/** The build leaves packed copies beside the files that are worth it. */
const PACKED = { br: '.br', gzip: '.gz' };

/** Reads before it answers: a new release may come at any moment. */
function serveFile(request, response) {
  if (request.method !== 'GET' && request.method !== 'HEAD') return response.writeHead(405).end();
  // From the root on: whatever is asked for, it lies in dist.
  const path = posix.join('/', request.url.split('?', 1)[0]);
  // Every address without a file is a screen of the app.
  const name = posix.extname(path) ? path : '/index.html';
  const accepted = request.headers['accept-encoding'] ?? '';
  const encoding = Object.keys(PACKED).find(
    known => accepted.includes(known) && existsSync(`dist${name}${PACKED[known]}`),
  );
  // Written by the build, which knows what the app may load and from where.
  const security = readFileSync('dist/headers.json', 'utf8');
  const data = readFileSync(`dist${name}${PACKED[encoding] ?? ''}`);
  const tag = `"${createHash('sha1').update(data).digest('base64url')}"`;
  const headers = {
    'Content-Type': contentType(posix.extname(name)) || 'application/octet-stream',
    'Content-Length': data.length,
    // Files in assets/ carry their content's mark in their name.
    'Cache-Control': name.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    ETag: tag,
    Vary: 'Accept-Encoding',
    ...(encoding && { 'Content-Encoding': encoding }),
    ...JSON.parse(security),
  };
  const isKept = request.headers['if-none-match']?.includes(tag);
  response.writeHead(isKept ? 304 : 200, headers).end(data);
}

/** What two neighbours tell each other about their own connection. */
const BETWEEN_TWO = /^(connection|expect|keep-alive|proxy-.+|te|trailer|upgrade)$/;
/** All else belongs to the driver, the phone or the session, and goes to the back end only. */
const FOR_EVERYBODY = /^((accept|content)(-.+)?|transfer-encoding|user-agent)$/;

/** Dots would lead to the service's neighbours, with our key; browsers never send them. */
const isCrooked = path => /(^|[/\\])\.\.?(\W|$)/.test(decodeURIComponent(path));

const connections = {
  keepAlive: true,
  // For one to be made, or to be used again.
  timeout: 10_000,
  autoSelectFamily: true,
  lookup: (name, _, done) => void find(name).then(found => done(null, found), done),
};
const agents = { 'http:': new http.Agent(connections), 'https:': new https.Agent(connections) };

/** Makes the request one to the service. */
function direct(request, service) {
  const { headers, url, socket } = request;
  const rest = url.slice(service.path.length);
  if (isCrooked(rest.split('?', 1)[0])) throw new Error('This leads out of the service.');
  const target = new URL(service.address + rest);
  const key = service.key?.(rest);
  if (key) target.searchParams.set('key', key);
  for (const name of Object.keys(headers)) {
    if (BETWEEN_TWO.test(name) || !(service.isOurs || FOR_EVERYBODY.test(name))) delete headers[name];
  }
  const from = headers['x-forwarded-for'];
  // Or the back end would take all drivers for one.
  if (service.isOurs) headers['x-forwarded-for'] = (from ? `${from}, ` : '') + socket.remoteAddress;
  return { target, agent: agents[target.protocol] };
}

/** Neither the address asked for nor the error's own words are logged: they may hold a key or a phone number. */
function fail(error, request, response) {
  // The phone has left, or has heard of it.
  if (response.destroyed) return;
  console.warn(`${new Date().toISOString()} ${serviceOf(request.url).path} failed: ${error.code ?? error.name}`);
  refuse(response, 502, 'Le service ne répond pas.');
}

/** What comes from a service is data: opened as a page of ours, it would run with the driver's session. */
const DATA_ONLY = { 'content-security-policy': "default-src 'none'; sandbox", 'x-content-type-options': 'nosniff' };

/** The connection itself goes by the headers that are left out here: by how long the service keeps it, above all. */
function begin(response, status, headers) {
  const passed = Object.entries(headers).filter(([name]) => !BETWEEN_TWO.test(name) && name !== 'transfer-encoding');
  response.writeHead(status, { ...Object.fromEntries(passed), ...DATA_ONLY });
}

const withPatience = sent =>
  sent.setTimeout(patience, () => sent.destroy(Object.assign(new Error('No answer'), { code: 'ETIMEDOUT' })));

const proxy = createProxyServer({ ignorePath: true, changeOrigin: true, upgradeTimeout: patience });
proxy.on('proxyReq', withPatience);
proxy.on('proxyRes', (answer, request, response) => {
  answer.on('error', error => fail(error, request, response));
  try {
    begin(response, answer.statusCode, answer.headers);
  } catch (error) {
    // There is no such status.
    fail(error, request, response);
    answer.destroy();
  }
});

const passOnce = createErrands();

/** Asks for something that must happen once, and hears the reply out, whatever becomes of the phone's connection. */
async function runErrand(request, response, { target }) {
  const { method, headers } = request;
  const body = await readAll(request);
  if (!body) return refuse(response, 413, 'C’est trop grand pour être envoyé.');
  delete headers['transfer-encoding'];
  const options = {
    ...connections,
    // One that was used before may close just now, and nobody could tell whether the back end has heard the request.
    agent: false,
    method,
    headers: { ...headers, host: target.host, 'content-length': body.length },
  };
  const send = () =>
    new Promise((done, fail) => {
      const sent = (target.protocol === 'https:' ? https : http).request(target, options, async answer => {
        const body = await readAll(answer).catch(fail);
        if (body) done({ status: answer.statusCode, headers: answer.headers, body });
        else fail(new RangeError('The reply is too large'));
      });
      withPatience(sent.on('error', fail)).end(body);
    });
  const reply = await passOnce(request, body, send);
  begin(response, reply.status, reply.headers);
  response.end(reply.body);
}

// A large file may take a slow phone as long as it needs. The web server before us keeps its connections for a minute.
const server = http.createServer({ requestTimeout: 0, keepAliveTimeout: 75_000 }, (request, response) => {
  if (/^\/voice\/token(\?|$)/.test(request.url)) {
    signVoice(request, response).catch(() => refuse(response, 502, 'Le service ne répond pas.'));
    return;
  }
  const service = serviceOf(request.url);
  if (service && !service.address) return refuse(response, 503, 'Ce service n’est pas configuré.');
  try {
    if (!service) return serveFile(request, response);
    const options = direct(request, service);
    const isErrand = request.headers['idempotency-key'] !== undefined;
    const passed = isErrand ? runErrand(request, response, options) : proxy.web(request, response, options);
    passed.catch(error => fail(error, request, response));
  } catch {
    refuse(response, 404, 'Cette adresse n’existe pas.');
  }
});

server.on('upgrade', (request, socket, head) => {
  // A phone may lose its network at any moment.
  socket.on('error', () => socket.destroy());
  const service = serviceOf(request.url);
  if (!service?.isOurs || !service.address) return socket.destroy();
  const { connection, upgrade } = request.headers;
  try {
    const options = direct(request, service);
    Object.assign(request.headers, { connection, upgrade });
    proxy.ws(request, socket, options, head).catch(error => fail(error, request, socket));
  } catch {
    socket.destroy();
  }
});

/** The driver's session decides: whoever the back end knows may open a channel for the next five minutes. */
async function signVoice(request, response) {
  const { VOICE_APP_ID: id, VOICE_CERTIFICATE: certificate } = env;
  const { address } = SERVICES[0];
  if (!id || !certificate || !address) return refuse(response, 503, 'Ce service n’est pas configuré.');
  const channel = new URL(request.url, 'http://localhost').searchParams.get('channel') ?? '';
  if (!/^[\w-]{1,63}$/.test(channel)) return refuse(response, 400, 'Cet appel n’a pas de nom.');
  const { authorization = '' } = request.headers;
  const who = await fetch(`${address}/me`, { headers: { authorization }, signal: AbortSignal.timeout(10_000) });
  await who.body?.cancel();
  if (!who.ok) return refuse(response, who.status < 500 ? 401 : 502, 'Reconnectez-vous.');
  const end = Math.floor(Date.now() / 1000) + 300;
  // 0 is anybody: both sides join with the same token.
  const token = RtcTokenBuilder.buildTokenWithUid(id, certificate, channel, 0, Role.PUBLISHER, end);
  response.writeHead(200, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store' });
  response.end(JSON.stringify({ token }));
}

// Later than a service is given up: the phone still hears of that.
server.setTimeout(2 * patience);

function giveUp(sentence) {
  console.error(sentence);
  process.exit(1);
}

for (const { setting, address } of SERVICES) {
  if (address && !(/^https?:\/\/[^?#]+$/.test(address) && URL.canParse(address))) {
    giveUp(`${setting} has to be a whole address, like https://api.example.bj`);
  }
}
if (!(patience > 0)) giveUp('SERVICE_TIMEOUT has to be a number of seconds');
if (!existsSync('dist/index.html')) giveUp('There is no built app yet: npm run build');
server.on('error', error => {
  giveUp(error.code === 'EADDRINUSE' ? `Port ${port} is taken: choose another one with PORT=…` : error.message);
});
server.listen(port, () => {
  const address = `http://localhost:${server.address().port}/`;
  console.log(address);
  // A test that started this process learns the port here, and takes the process with it when it ends.
  process.send?.(address);
  process.on('disconnect', () => process.exit());
  // What nobody foresaw costs one request, and not everybody's server.
  process.on('uncaughtException', error => console.error(new Date().toISOString(), error.stack));
  for (const { address, setting, what, path } of SERVICES) {
    if (!address) console.warn(`${setting} is not set (${what}): ${path} is answered with an error`);
  }
  if (!env.MAPS_KEY) console.warn('MAPS_KEY is not set: the map platform refuses requests without a key');
});
