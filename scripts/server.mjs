// The app's own server: it gives out the built app, and forwards the services that a browser cannot reach itself.
import { existsSync } from 'node:fs';
import http from 'node:http';
import https from 'node:https';
import { join } from 'node:path';
import { createProxyServer } from 'httpxy';
import { createErrands, readAll } from './errands.mjs';
import { serveFile } from './files.mjs';
import { findAddresses } from './addresses.mjs';
import { patience, services } from './services.mjs';
import { signVoice } from './voice.mjs';

const serviceOf = url =>
  services.find(({ path }) => url === path || (/^[/?]/.test(url.slice(path.length)) && url.startsWith(path)));

function refuse(response, status, message) {
  if (!(response instanceof http.ServerResponse) || response.headersSent) return response.destroy();
  response.writeHead(status, { 'Content-Type': 'application/json' });
  response.end(JSON.stringify({ message }));
}

/** What two neighbours tell each other about their own connection. */
const BETWEEN_TWO = /^(connection|expect|keep-alive|proxy-.+|te|trailer|transfer-encoding|upgrade)$/;
/** All else that a phone sends belongs to the driver, the phone or the session, and goes to the back end only. */
const FOR_EVERYBODY = /^((accept|content)(-.+)?|transfer-encoding|user-agent)$/;
/** All else that another service answers is its own affair: where it leads on to, with our key, and its cookies. */
const ABOUT_CONTENT = /^(cache-control|content-(disposition|encoding|language|length|type)|expires|last-modified)$/;

/** Dots would lead to the service's neighbours, with our key; browsers never send them. */
const isCrooked = path => /(^|[/\\])\.\.?(\W|$)/.test(decodeURIComponent(path));

const connections = {
  keepAlive: true,
  // For one to be made, or to be used again.
  timeout: 10_000,
  autoSelectFamily: true,
  lookup: (name, _, done) => void findAddresses(name).then(found => done(null, found), done),
};
const agents = { 'http:': new http.Agent(connections), 'https:': new https.Agent(connections) };

function direct(request, service) {
  const { headers, url, socket } = request;
  const rest = url.slice(service.path.length);
  const [path] = rest.split('?', 1);
  if (isCrooked(path) || service.only?.includes(path) === false) throw new URIError('This leads out of the service.');
  const target = new URL(service.address + rest);
  const key = service.key?.(rest);
  if (key) target.searchParams.set('key', key);
  for (const name of Object.keys(headers)) {
    const isHere = BETWEEN_TWO.test(name) && name !== 'transfer-encoding';
    if (isHere || !(service.isOurs || FOR_EVERYBODY.test(name))) delete headers[name];
  }
  const from = headers['x-forwarded-for'];
  // Or the back end would take all drivers for one.
  if (service.isOurs) headers['x-forwarded-for'] = (from ? `${from}, ` : '') + socket.remoteAddress;
  return { target, agent: agents[target.protocol] };
}

const now = () => new Date().toISOString();

/** Neither the address asked for nor the error's own words are logged: they may hold a key or a phone number. */
function fail(error, request, response) {
  // The phone has left, or has heard of it.
  if (response.destroyed) return;
  console.warn(`${now()} ${serviceOf(request.url).path} failed: ${error.code ?? error.name}`);
  refuse(response, error.status ?? 502, 'Le service ne répond pas.');
}

/** What comes from a service is data: opened as a page of ours, it would run with the driver's session. */
const DATA_ONLY = { 'content-security-policy': "default-src 'none'; sandbox", 'x-content-type-options': 'nosniff' };

/** The service's own headers stay as they are: the connection to it is kept for as long as they say. */
function begin(request, response, status, headers) {
  const { isOurs } = serviceOf(request.url);
  if (!isOurs && status >= 300 && status < 400) throw Object.assign(new Error('It leads on'), { code: 'REDIRECT' });
  const isPassed = name => (isOurs ? !BETWEEN_TWO.test(name) : ABOUT_CONTENT.test(name));
  const passed = Object.entries(headers).filter(([name]) => isPassed(name));
  response.writeHead(status, { ...Object.fromEntries(passed), ...DATA_ONLY });
}

const withPatience = sent =>
  sent.setTimeout(patience, () => sent.destroy(Object.assign(new Error('No answer'), { code: 'ETIMEDOUT' })));

const proxy = createProxyServer({ ignorePath: true, changeOrigin: true, upgradeTimeout: patience });
proxy.on('proxyReq', withPatience);
proxy.on('proxyRes', (answer, request, response) => {
  answer.on('error', error => fail(error, request, response));
  try {
    begin(request, response, answer.statusCode, answer.headers);
  } catch (error) {
    // There is no such status, or it is none for a phone.
    fail(error, request, response);
    answer.destroy();
  }
});

const passOnce = createErrands({ begun: Date.now() });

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
        // By these words the app tells its driver why there is a conflict. HTTP/2 has no place for them.
        const headers = { ...answer.headers, 'status-text': answer.statusMessage };
        if (body) done({ status: answer.statusCode, headers, body });
        else fail(new RangeError('The reply is too large'));
      });
      withPatience(sent.on('error', fail)).end(body);
    });
  // 502 to 504 may come from a web server before us, and the phone keeps its id: a charged card, whose end it tells until somebody
  // has heard it, would be credited only once we had forgotten that id.
  const reply = await passOnce(request, body, send).catch(error => {
    throw Object.assign(error, { status: 500 });
  });
  begin(request, response, Math.min(reply.status, 500), reply.headers);
  response.end(reply.body);
}

/** What a mistyped address leads to. */
const NOWHERE = ['ENOENT', 'ENOTDIR', 'EISDIR', 'ENAMETOOLONG', 'ERR_INVALID_URL'];

/** `folder` has the built app. */
export function createServer(folder) {
  const options = {
    // A large file may take a slow phone as long as it needs.
    requestTimeout: 0,
    headersTimeout: 60_000,
    // The web server before us keeps its connections for a minute.
    keepAliveTimeout: 75_000,
  };
  const server = http.createServer(options, (request, response) => {
    // Or one connection that is never idle would hold up a restart.
    if (!server.listening) response.shouldKeepAlive = false;
    if (/^\/voice\/token(\?|$)/.test(request.url)) {
      const refusing = (status, message) => refuse(response, status, message);
      signVoice(request, response, refusing).catch(() => refusing(502, 'Le service ne répond pas.'));
      return;
    }
    const service = serviceOf(request.url);
    if (service && !service.address) return refuse(response, 503, 'Ce service n’est pas configuré.');
    try {
      if (!service) return serveFile(folder, request, response);
      const options = direct(request, service);
      const isErrand = ['idempotency-key', 'after-errand'].some(name => name in request.headers);
      const passed = isErrand ? runErrand(request, response, options) : proxy.web(request, response, options);
      passed.catch(error => fail(error, request, response));
    } catch (error) {
      const isNowhere = error instanceof URIError || NOWHERE.includes(error.code);
      if (isNowhere && existsSync(join(folder, 'index.html'))) {
        return refuse(response, 404, 'Cette adresse n’existe pas.');
      }
      console.error(`${now()} The app's files cannot be read: ${error.code ?? error.stack}`);
      refuse(response, 500, 'Une erreur est survenue.');
    }
  });

  const lasting = new Set();
  server.on('upgrade', (request, socket, head) => {
    lasting.add(socket);
    socket.on('close', () => lasting.delete(socket));
    // A phone may lose its network at any moment.
    socket.on('error', () => socket.destroy());
    const service = serviceOf(request.url);
    // After a stop it would hold up the restart, as long as the phone is there.
    if (!server.listening || !service?.isOurs || !service.address) return socket.destroy();
    const { connection, upgrade } = request.headers;
    try {
      const options = direct(request, service);
      Object.assign(request.headers, { connection, upgrade });
      proxy.ws(request, socket, options, head).catch(error => fail(error, request, socket));
    } catch {
      socket.destroy();
    }
  });

  // Later than a service is given up: the phone still hears of that.
  server.setTimeout(2 * patience);

  return {
    server,
    /** Takes nothing new; the program ends with what is under way. */
    stop() {
      server.close();
      server.keepAliveTimeout = 1;
      // Only an error has the connection behind it end, too.
      for (const socket of lasting) socket.destroy(new Error('The server stops'));
    },
  };
}
