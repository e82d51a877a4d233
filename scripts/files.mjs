// Gives out the files of the built app.
import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { join, posix } from 'node:path';
import { contentType } from 'mime-types';

/** The build leaves packed copies beside the files that are worth it. */
const PACKED = { br: '.br', gzip: '.gz' };

/** Reads before it answers: a new release may come at any moment. */
export function serveFile(folder, request, response) {
  if (request.method !== 'GET' && request.method !== 'HEAD') return response.writeHead(405).end();
  // From the root on: whatever is asked for, it lies in the folder.
  const path = posix.join('/', request.url.split('?', 1)[0]);
  // Every address without a file is a screen of the app.
  const name = posix.extname(path) ? path : '/index.html';
  const accepted = request.headers['accept-encoding'] ?? '';
  const encoding = Object.keys(PACKED).find(
    known => accepted.includes(known) && existsSync(join(folder, name + PACKED[known])),
  );
  // Written by the build, which knows what the app may load and from where.
  const security = readFileSync(join(folder, 'headers.json'), 'utf8');
  const data = readFileSync(join(folder, name + (PACKED[encoding] ?? '')));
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
