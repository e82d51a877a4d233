// Finds what builds the Android package, and fetches it where that needs nobody's password: as root on Debian.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, rmSync } from 'node:fs';
import { join, resolve } from 'node:path';

const cache = resolve('.cache/android');
const unpacked = join(cache, 'tools');
const jar = name => join(unpacked, 'usr/share/java', name);

/**
 * The compiler to Android's bytecode and the library that it compiles with, both of an older Debian, and the names of newer
 * phones' settings, of a newer one: unpacked, not installed.
 */
const UNPACKED = [
  {
    file: jar('com.android.dx.jar'),
    path: 'pool/main/a/android-platform-dalvik/dalvik-exchange_10.0.0+r36-1_all.deb',
    mark: '8fc128db7c27253d963eb9b33de79b197162a4749d2ba69019b2fd0664cbd7fe',
  },
  {
    file: jar('com.android.android-23.jar'),
    path: 'pool/main/a/android-framework-23/libandroid-23-java_6.0.1+r72-6_all.deb',
    mark: '8af1b6df556971dda0a6da3536ea526a838e0c363afcdd454213d8bce94793e3',
  },
  {
    file: join(unpacked, 'usr/share/android-framework-res/framework-res.apk'),
    path: 'pool/main/a/android-platform-frameworks-base/android-framework-res_14~beta1-3_all.deb',
    mark: '2813eeaa722b1fc67d66701ddb6111d4b74f84df20974c220da04b0ef5f4c1c8',
  },
];

/** Debian's package of each, by a file of it: what builds the package, and what else its journey needs. */
const BUILDS = {
  '/usr/bin/javac': 'default-jdk-headless',
  '/usr/bin/aapt': 'aapt',
  '/usr/bin/zipalign': 'zipalign',
  '/usr/bin/apksigner': 'apksigner',
};
const TRIES = {
  '/usr/bin/enjarify': 'enjarify',
  '/usr/share/java/asm-all.jar': 'libasm-java',
  '/usr/share/java/com.android.json.jar': 'libandroid-json-java',
};

export const tools = {
  cache,
  dx: UNPACKED[0].file,
  library: UNPACKED[1].file,
  framework: UNPACKED[2].file,
  asm: '/usr/share/java/asm-all.jar',
  json: '/usr/share/java/com.android.json.jar',
};

/** The names of Debian's packages that are not here. */
const missing = isTried =>
  Object.entries({ ...BUILDS, ...(isTried && TRIES) }).flatMap(([file, name]) => (existsSync(file) ? [] : [name]));

/** `isTried` asks for what the journey needs, too. */
export const hasAndroidTools = (isTried = false) =>
  missing(isTried).length === 0 && UNPACKED.every(({ file }) => existsSync(file));

const apt = (...words) => spawnSync('apt-get', words, { stdio: ['ignore', 'ignore', 'inherit'] });

function install(packages) {
  if (packages.length === 0 || process.getuid?.() !== 0) return;
  apt('update', '-qq');
  apt('install', '-y', '-qq', '--no-install-recommends', ...packages);
}

/** From wherever this machine gets its own packages. */
function unpack() {
  const words = ['indextargets', '--format', '$(REPO_URI)', 'Identifier: Packages', 'Label: Debian'];
  const [mirror] = execFileSync('apt-get', words, { encoding: 'utf8' }).split('\n');
  mkdirSync(unpacked, { recursive: true });
  // What has left the mirror may have been put there by hand.
  for (const { path, mark } of UNPACKED.filter(({ file }) => !existsSync(file))) {
    const packed = join(cache, 'package.deb');
    const words = ['download-file', mirror + path, packed, `SHA256:${mark}`];
    execFileSync('/usr/lib/apt/apt-helper', words, { stdio: 'ignore' });
    execFileSync('dpkg-deb', ['-x', packed, unpacked]);
    rmSync(packed);
  }
}

/** Tells whether everything is there in the end. */
export function fetchAndroidTools(isTried = false) {
  if (hasAndroidTools(isTried) || !existsSync('/etc/debian_version')) return hasAndroidTools(isTried);
  console.log('Fetching the tools for the Android package…');
  try {
    install(missing(isTried));
    if (missing().length === 0 && !hasAndroidTools()) unpack();
  } catch {
    // Whoever asked says what goes without them.
  }
  return hasAndroidTools(isTried);
}
