// `npm run serve`: serves the built app and forwards the services that a browser cannot reach itself.
import { createHash } from 'node:crypto';
import { readFileSync, statSync } from 'node:fs';
import http from 'node:http';
import https from 'node:https';
import { extname, join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

const env = process.env;
const port = Number(env.PORT ?? 8080);

/** Our path, the environment variable with the service's address, and what it is. */
const SERVICES = [
  { path: '/api', setting: 'API_ADDRESS', what: 'the REST back end' },
  { path: '/socket.io', setting: 'SOCKET_ADDRESS', what: 'the Socket.IO server, with its path' },
  { path: '/maps/api', setting: 'MAPS_ADDRESS', what: 'the map platform’s web services', key: mapKey },
  { path: '/geocoding', setting: 'GEOCODING_ADDRESS', what: 'the reverse-geocoding service' },
  { path: '/translation', setting: 'TRANSLATION_ADDRESS', what: 'the translation service' },
].map(service => ({ ...service, address: env[service.setting]?.replace(/\/$/, '') }));

/** The map keys never leave this server. */
function mapKey(path) {
  return path.startsWith('/place/') ? (env.MAPS_PLACES_KEY ?? env.MAPS_KEY) : env.MAPS_KEY;
}

const TYPES = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.pbf': 'application/x-protobuf',
  '.wav': 'audio/wav',
  '.mp3': 'audio/mpeg',
  '.ogg': 'audio/ogg',
};
const isWorthPacking = type => /^text|json|protobuf|svg/.test(type);
const PACKERS = {
  br: data => promisify(brotliCompress)(data, { params: { [constants.BROTLI_PARAM_QUALITY]: 10 } }),
  gzip: promisify(gzip),
};

/** Each file is packed once, at its first request. */
const packed = new Map();
function pack(file, data, encoding, tag) {
  const name = `${file} ${encoding} ${tag}`;
  if (!packed.has(name)) packed.set(name, PACKERS[encoding](data));
  return packed.get(name);
}

/** Written by the build, which knows what the app may load and from where. */
const securityHeaders = () => JSON.parse(readFileSync('dist/headers.json', 'utf8'));

/** What comes from a service is data: opened as a page of ours, it would run with the driver's session. */
const DATA_ONLY = { 'content-security-policy': "default-src 'none'; sandbox", 'x-content-type-options': 'nosniff' };

async function serveFile(request, response) {
  if (request.method !== 'GET' && request.method !== 'HEAD') return response.writeHead(405).end();
  // From the root on: whatever is asked for, it lies in dist.
  const path = join('/', decodeURIComponent(request.url.split('?', 1)[0]));
  // Every address without a file is a screen of the app.
  const name = extname(path) ? path : '/index.html';
  const file = join('dist', name);
  if (!statSync(file, { throwIfNoEntry: false })?.isFile()) return response.writeHead(404).end();

  const data = readFileSync(file);
  const type = TYPES[extname(name)] ?? 'application/octet-stream';
  const tag = `"${createHash('sha1').update(data).digest('base64url')}"`;
  // Files in assets/ carry their content's mark in their name.
  const cache = name.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache';
  const headers = { 'Content-Type': type, 'Cache-Control': cache, ETag: tag, ...securityHeaders() };
  if (isWorthPacking(type)) headers.Vary = 'Accept-Encoding';
  if (request.headers['if-none-match'] === tag) return response.writeHead(304, headers).end();

  const accepted = request.headers['accept-encoding'] ?? '';
  const encoding = isWorthPacking(type) && Object.keys(PACKERS).find(known => accepted.includes(known));
  const body = encoding ? await pack(file, data, encoding, tag) : data;
  if (encoding) headers['Content-Encoding'] = encoding;
  response.writeHead(200, { ...headers, 'Content-Length': body.length });
  response.end(request.method === 'HEAD' ? undefined : body);
}

const serviceOf = url =>
  SERVICES.find(({ path }) => url === path || (/^[/?]/.test(url.slice(path.length)) && url.startsWith(path)));

/** Dots would lead to the service's neighbours, with our key; browsers never send them. */
const isCrooked = path => /[/\\](\.|%2e){1,2}([/\\?]|$)/i.test(path);

/** The same request to the service's own address. */
function forward(service, request) {
  const rest = request.url.slice(service.path.length);
  const target = new URL(service.address + rest);
  const key = service.key?.(rest);
  if (key) target.searchParams.set('key', key);
  const headers = { ...request.headers, host: target.host };
  const from = headers['x-forwarded-for'];
  if (service.path === '/api' || service.path === '/socket.io') {
    // Or the back end would take all drivers for one.
    headers['x-forwarded-for'] = (from ? `${from}, ` : '') + request.socket.remoteAddress;
  } else {
    // What belongs to the driver and the session goes to the back end only.
    for (const name of ['authorization', 'cookie', 'x-forwarded-for']) delete headers[name];
  }
  return (target.protocol === 'https:' ? https : http).request(target, { method: request.method, headers });
}

function refuse(response, status, message) {
  if (response.headersSent) return response.destroy();
  response.writeHead(status, { 'Content-Type': 'application/json' });
  response.end(JSON.stringify({ message }));
}

const server = http.createServer((request, response) => {
  const service = serviceOf(request.url);
  if (!service) {
    serveFile(request, response).catch(() => refuse(response, 400, 'Cette adresse ne peut pas être lue.'));
    return;
  }
  if (!service.address) return refuse(response, 503, 'Ce service n’est pas configuré.');
  if (isCrooked(request.url)) return refuse(response, 400, 'Cette adresse ne peut pas être lue.');
  const sent = forward(service, request);
  sent.on('response', answer => {
    // Whether a connection stays open is agreed on each of the two by itself.
    delete answer.headers.connection;
    response.writeHead(answer.statusCode, { ...answer.headers, ...DATA_ONLY });
    answer.pipe(response);
    answer.on('error', () => response.destroy());
  });
  sent.on('error', () => refuse(response, 502, 'Le service ne répond pas.'));
  response.on('close', () => sent.destroy());
  request.pipe(sent);
});

// Websockets: both sides are joined once the service has agreed.
server.on('upgrade', (request, socket, head) => {
  // A phone may lose its network at any moment; without a listener that would end this server.
  socket.on('error', () => socket.destroy());
  const service = serviceOf(request.url);
  if (!service?.address || isCrooked(request.url)) return socket.destroy();
  const sent = forward(service, request);
  sent.on('upgrade', (answer, other, first) => {
    const lines = answer.rawHeaders.flatMap((name, i, all) => (i % 2 ? [] : [`${name}: ${all[i + 1]}`]));
    socket.write(`HTTP/1.1 101 Switching Protocols\r\n${lines.join('\r\n')}\r\n\r\n`);
    other.write(head);
    socket.write(first);
    other.pipe(socket).pipe(other);
    other.on('error', () => socket.destroy());
    other.on('close', () => socket.destroy());
    socket.on('close', () => other.destroy());
  });
  sent.on('response', () => socket.destroy());
  sent.on('error', () => socket.destroy());
  socket.on('close', () => sent.destroy());
  sent.end();
});

server.on('error', error => {
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken: choose another one with PORT=…` : error.message);
  process.exit(1);
});

if (!statSync('dist/index.html', { throwIfNoEntry: false })) {
  console.error('There is no built app yet: npm run build');
  process.exit(1);
}
server.listen(port, () => {
  const address = `http://localhost:${server.address().port}/`;
  console.log(address);
  // A test that started this process learns the port here, and takes the process with it when it ends.
  process.send?.(address);
  process.on('disconnect', () => process.exit());
  for (const { address, setting, what, path } of SERVICES) {
    if (!address) console.warn(`${setting} is not set (${what}): ${path} is answered with an error`);
  }
  if (!env.MAPS_KEY) console.warn('MAPS_KEY is not set: the map platform refuses requests without a key');
});
