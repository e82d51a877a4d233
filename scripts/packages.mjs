// Installs the packages when some are missing or of another version, so that every command works on a fresh clone.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { giveUp } from './checks.mjs';

const read = file => {
  try {
    return JSON.parse(readFileSync(file, 'utf8')).packages;
  } catch {
    return {};
  }
};

/** Compares what npm noted of its last installation with the list; packages for other systems are never there. */
function isComplete() {
  const installed = read('node_modules/.package-lock.json');
  return Object.entries(read('package-lock.json')).every(
    ([path, { version, optional, devOptional, peer }]) =>
      path === '' || installed[path]?.version === version || (!installed[path] && (optional || devOptional || peer)),
  );
}

export function installPackages() {
  process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
  if (isComplete()) return;
  console.log('Installing the packages…');
  const { status } = spawnSync('npm', ['ci', '--include=dev', '--no-fund', '--no-audit', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) giveUp('The packages could not be installed: see the lines above.');
}
