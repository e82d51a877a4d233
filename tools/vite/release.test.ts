import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { replace } from './release';

let dist: string;
beforeEach(() => void (dist = mkdtempSync(join(tmpdir(), 'release-'))));
afterEach(() => rmSync(dist, { recursive: true }));

/** Releases a page that names one file, at this minute of the day. */
function publish(name: string, minute: number) {
  const fresh = join(dist, '.new');
  for (const [file, text] of Object.entries({ 'index.html': name, [`assets/${name}.js`]: name })) {
    const path = join(fresh, file);
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(path, text);
    utimesSync(path, minute * 60, minute * 60);
  }
  replace(dist, fresh);
}

test('the files of the release before stay until the next one, whatever the clock says', () => {
  const seen = [
    ['a', 10],
    ['b', 20],
    ['c', 30],
    ['d', 5],
  ] as const;
  const kept = seen.map(([name, minute]) => {
    publish(name, minute);
    return readdirSync(join(dist, 'assets')).join();
  });
  expect(kept).toEqual(['a.js', 'a.js,b.js', 'b.js,c.js', 'c.js,d.js']);
  expect(readFileSync(join(dist, 'index.html'), 'utf8')).toBe('d');
});

test('whoever asks while a release comes gets a page, and what it names', async () => {
  publish('0', 0);
  const phone = new Worker(
    `const { parentPort, workerData } = require('node:worker_threads');
    const { readFileSync } = require('node:fs');
    const read = file => readFileSync(workerData + file, 'utf8');
    const seen = new Set();
    while (!seen.has('300')) { const page = read('/index.html'); read('/assets/' + page + '.js'); seen.add(page); }
    parentPort.postMessage(seen.size);`,
    { eval: true, workerData: dist },
  );
  const done = new Promise((done, fail) => phone.on('message', done).on('error', fail));
  await new Promise(done => phone.on('online', done));
  for (let i = 1; i <= 300; i++) publish(String(i), 0);
  expect(await done).toBeGreaterThan(1);
});
