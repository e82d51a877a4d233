// Passes what a phone asks for on to the back end once, however often it arrives. When a connection closes before the reply,
// the browser repeats the request by itself, withdrawals too; an id in its header tells that it is the same one.
import { createHash } from 'node:crypto';

/** How long a reply waits for a phone that comes again, in ms. */
const KEPT = 600_000;
/** What all of them may take, in bytes; the oldest go first. */
const ROOM = 64 * 2 ** 20;
/** What one request or reply may take: more than any photo does. */
const LARGEST = 32 * 2 ** 20;
/** What those still arriving may take together. The largest gives way: a photo on a slow line may need minutes. */
const ARRIVING = 256 * 2 ** 20;
const arriving = new Set();
let held = 0;

function letGo(one) {
  if (arriving.delete(one)) held -= one.size;
  one.parts = [];
}

/** All that a stream brings, or nothing when that is too much to be held. */
export async function readAll(stream) {
  const one = { parts: [], size: 0 };
  arriving.add(one);
  try {
    for await (const part of stream) {
      // A phone hears of a refusal once it has sent all.
      if (!arriving.has(one)) continue;
      one.parts.push(part);
      one.size += part.length;
      held += part.length;
      if (one.size > LARGEST) letGo(one);
      if (held > ARRIVING) letGo([...arriving].reduce((a, b) => (b.size > a.size ? b : a)));
    }
    if (arriving.has(one)) return Buffer.concat(one.parts);
  } finally {
    letGo(one);
  }
  if (one.size <= LARGEST) throw Object.assign(new Error('Too much arrives at once'), { code: 'ENOBUFS', status: 503 });
}

const markOf = (...parts) => {
  const hash = createHash('sha256');
  for (const part of parts) hash.update(part).update('\n');
  return hash.digest('base64url');
};

/** More than any form of the app has: everybody waits while one is taken apart, and a stranger's may be all boundaries. */
const PARTS = 100;

/** A form has another boundary each time it is sent. */
function partsOf({ 'content-type': type = '' }, body) {
  // As long as a boundary may be: looking for a longer one can take minutes.
  const [, boundary] = /boundary="?([^";]{1,70})/.exec(type) ?? [];
  if (!boundary) return [body];
  const parts = [];
  let rest = body;
  let end;
  while (parts.length < PARTS && (end = rest.indexOf(boundary)) >= 0) {
    parts.push(rest.subarray(0, end));
    rest = rest.subarray(end + boundary.length);
  }
  return [...parts, rest];
}

/** Whoever has to sign in first, or has come too often, may ask again afterwards, and strangers take no room from others. */
const LATER = [401, 403, 429, 498];

/** Nothing of it was done, and whoever asks has to take a new id. */
const OTHER = Promise.resolve({
  status: 422,
  headers: { 'content-type': 'application/json' },
  body: Buffer.from('{"message":"Cette demande a changé depuis son premier envoi. Veuillez recommencer."}'),
});

/** Nobody can say whether it was done. */
const UNKNOWN = Promise.reject(new Error('It may have been passed on before'));
UNKNOWN.catch(() => {});

/** `begun` is since when it knows everything: what came earlier may have been passed on. */
export function createErrands({ kept = KEPT, room = ROOM, begun = 0 } = {}) {
  /**
   * By id, which nobody can guess, and not by session: a driver who hears nothing signs out and in, and tries again. Those that have
   * ended stand behind each other by their end.
   */
  const errands = new Map();
  let taken = 0;

  function end(key, size) {
    const errand = errands.get(key);
    // With its headers, and what the table itself needs.
    Object.assign(errand, { size: size + 2000, end: Date.now() });
    taken += errand.size;
    errands.delete(key);
    errands.set(key, errand);
    for (const [key, { end, size }] of errands) {
      const isRunning = end === undefined;
      if (isRunning) continue;
      if (taken <= room && end > Date.now() - kept) return;
      taken -= size;
      errands.delete(key);
      // What had to go early may still come again.
      begun = end;
    }
  }

  /**
   * Gives the reply to the first request with this id; `send` asks the back end for it. What comes after an earlier errand, a
   * question about it, another one in its place or the same again, waits until that has ended.
   */
  return async function pass({ method, url, headers }, body, send) {
    const { 'after-errand': before } = headers;
    // A question changes nothing, and its reply may be large.
    const id = method === 'GET' ? undefined : headers['idempotency-key'];
    if (before) {
      const place = markOf(before);
      await errands.get(place)?.reply.catch(() => {});
      if (id && !errands.has(place)) {
        const isKnown = Date.now() >= begun + kept;
        if (id !== before) {
          // Held up on its way, it would undo what takes its place.
          errands.set(place, { reply: isKnown ? OTHER : UNKNOWN });
          end(place, 0);
        } else if (!isKnown) return UNKNOWN;
      }
    }
    if (!id) return send();
    const key = markOf(id);
    const content = markOf(method, url, ...partsOf(headers, body));
    const known = errands.get(key);
    // Whoever sends it again may stand elsewhere by now: what has arrived first counts.
    if (known) return known.content === content || id === before ? known.reply : OTHER;
    const reply = send();
    errands.set(key, { content, reply });
    // A back end that gave none may have heard the request all the same.
    reply.then(
      ({ status, body }) => (LATER.includes(status) ? errands.delete(key) : end(key, body.length)),
      () => end(key, 0),
    );
    return reply;
  };
}
