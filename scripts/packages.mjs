// Installs the packages when they are missing or older than their list, so that every command works on a fresh clone.
import { spawnSync } from 'node:child_process';
import { statSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';

const time = file => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;

export function installPackages() {
  process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
  if (time('node_modules/.package-lock.json') >= time('package-lock.json')) return;
  console.log('Installing the packages…');
  const { status } = spawnSync('npm', ['ci', '--no-fund', '--no-audit'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) {
    console.error('The packages could not be installed: see the lines above.');
    process.exit(1);
  }
}
