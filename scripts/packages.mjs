// Installs the packages when some are missing or of another version than the list wants, so that every command works on a fresh clone.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';

const packages = file => JSON.parse(readFileSync(file, 'utf8')).packages;

function complete() {
  try {
    const installed = packages('node_modules/.package-lock.json');
    // Optional ones belong to other machines, and the first entry is the project itself.
    return Object.entries(packages('package-lock.json')).every(
      ([path, wanted]) => !path || wanted.optional || installed[path]?.version === wanted.version,
    );
  } catch {
    return false;
  }
}

export function installPackages() {
  process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
  if (complete()) return;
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
