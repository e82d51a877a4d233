// Builds a release beside the one before, and puts it in its place file by file: a running server always has all of it.
import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';
import type { Plugin } from 'vite';

const PACKERS = { br: promisify(brotliCompress), gz: promisify(gzip) };

/** What follows the files that it names. */
const LAST = ['headers.json', 'index.html', 'service-worker.js'];

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter(entry => entry.isFile())
    .map(entry => relative(folder, join(entry.parentPath, entry.name)));

/** Phones get the files packed as small as they can be, which takes too long to do at each request. */
async function pack(folder: string): Promise<void> {
  const files = filesIn(folder).filter(file => /\.(css|html|js|json|pbf|svg|txt|webmanifest)$/.test(file));
  const work = files.flatMap(file =>
    Object.entries(PACKERS).map(async ([ending, pack]) => {
      const path = join(folder, file);
      writeFileSync(`${path}.${ending}`, await pack(readFileSync(path)));
    }),
  );
  await Promise.all(work);
}

/** What the release before has stays for the phones that are open on it, and goes with the next one. */
export function replace(dist: string, fresh: string): void {
  const page = statSync(join(dist, 'index.html'), { throwIfNoEntry: false });
  const rank = (file: string) => LAST.findIndex(name => file.startsWith(name));
  const files = filesIn(fresh).sort((a, b) => rank(a) - rank(b));
  for (const file of files) {
    mkdirSync(dirname(join(dist, file)), { recursive: true });
    renameSync(join(fresh, file), join(dist, file));
  }
  // Its files are not all of the same moment.
  const before = page ? page.mtimeMs - 60_000 : 0;
  const isOlder = (file: string) => !files.includes(file) && statSync(join(dist, file)).mtimeMs < before;
  for (const file of filesIn(dist).filter(isOlder)) rmSync(join(dist, file));
}

export function release(): Plugin {
  let dist: string;
  let fresh: string;
  return {
    name: 'release',
    apply: 'build',
    config({ build }) {
      dist = build!.outDir!;
      // On the same disk, and never served.
      fresh = join(dist, `.new-${process.pid}`);
      return { build: { outDir: fresh } };
    },
    async writeBundle() {
      await pack(fresh);
      replace(dist, fresh);
    },
    closeBundle: () => rmSync(fresh, { recursive: true, force: true }),
  };
}
