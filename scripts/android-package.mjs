// Builds the Android package around the built app.
import { execFileSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { tools } from './android-tools.mjs';

const source = 'android/src/main';

/** Words that belong together may stand in lists of their own. */
const run = (program, words, options) =>
  execFileSync(program, words.flat(), { encoding: 'utf8', stdio: ['ignore', 'pipe', 'inherit'], ...options });

const filesIn = (folder, ending) =>
  readdirSync(folder, { recursive: true })
    .filter(name => name.endsWith(ending))
    .map(name => join(folder, name));

/** Without files of the release before, those packed for the network, and the guides: their pictures come when they are read. */
function copyApp(folder, to) {
  const read = name => readFileSync(join(folder, name), 'utf8');
  const worker = read('service-worker.js');
  const [list] = worker.match(/assets\/release-[\w-]+\.js/);
  const listed = [worker, read(list), read('index.html')].join('\n');
  const isLeftOut = from =>
    from === join(folder, 'guides') ||
    /\.(br|gz)$/.test(from) ||
    (dirname(from) === join(folder, 'assets') && !listed.includes(basename(from)));
  cpSync(folder, to, { recursive: true, filter: from => !isLeftOut(from) });
}

/**
 * What the package holds beside its code: the app, its address, and the pictures that the phone itself shows. Android Studio
 * takes them from there too. `out` is emptied first.
 */
export function prepareAndroidProject(folder, address, out) {
  rmSync(out, { recursive: true, force: true });
  copyApp(folder, join(out, 'assets/dist'));
  const resources = join(out, 'res');
  for (const kind of ['values', 'drawable-nodpi', 'drawable-xxxhdpi']) {
    mkdirSync(join(resources, kind), { recursive: true });
  }
  cpSync('public/icons/icon-maskable-512.png', join(resources, 'drawable-nodpi/logo.png'));
  cpSync('public/icons/notice-96.png', join(resources, 'drawable-xxxhdpi/notice.png'));
  const [, oldest] = readFileSync('vite.config.ts', 'utf8').match(/target: 'chrome(\d+)'/);
  const texts = Object.entries({ address, oldest_web_view: oldest });
  const rows = texts.map(([name, text]) => `<string name="${name}" translatable="false">${text}</string>`);
  writeFileSync(join(resources, 'values/built.xml'), `<resources>${rows.join('')}</resources>\n`);
}

/** Java 8 without lambdas: the compiler to Android's bytecode knows nothing newer. `known` goes before the library. */
const compile = (folders, to, known = []) =>
  run('javac', [
    ['-nowarn', '-XDsuppressNotes', '-Xlint:-options', '-encoding', 'UTF-8', '-source', '8', '-target', '8'],
    ['-bootclasspath', [...known, tools.library].join(':'), '-d', to],
    ...folders.flatMap(folder => filesIn(folder, '.java')),
  ]);

/** A release is signed with its own key; without one, a key for trying is made. */
function sign(aligned, apk) {
  const { KEYSTORE, KEY_PASSWORD = 'trying' } = process.env;
  const keys = KEYSTORE ?? join(tools.cache, 'trying.p12');
  // Not among the words of the command, which everybody on the machine can read.
  const env = { ...process.env, KEY_PASSWORD };
  if (!KEYSTORE && !existsSync(keys)) {
    const words = ['-genkeypair', '-keystore', keys, '-storetype', 'PKCS12', '-storepass:env', 'KEY_PASSWORD'];
    const key = ['-alias', 'key', '-keyalg', 'RSA', '-keysize', '2048', '-validity', '10000', '-dname', 'CN=Trying'];
    run('keytool', [...words, ...key], { env, stdio: 'ignore' });
  }
  run('apksigner', ['sign', '--ks', keys, '--ks-pass', 'env:KEY_PASSWORD', '--out', apk, aligned], { env });
}

/** From what has been prepared there; gives the package's place. */
export function buildAndroidPackage(out) {
  for (const folder of ['newer', 'names', 'classes']) mkdirSync(join(out, folder), { recursive: true });
  const manifest = join(out, 'AndroidManifest.xml');
  const text = readFileSync(join(source, 'AndroidManifest.xml'), 'utf8');
  writeFileSync(manifest, text.replace('<manifest', '$& package="bj.kavindo.app"'));

  const apk = join(out, 'kavindo.apk');
  const raw = join(out, 'raw.apk');
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
  run('aapt', [
    ['package', '-f', '-m', '--auto-add-overlay', '-J', join(out, 'names'), '-M', manifest, '-I', tools.framework],
    ['-S', join(source, 'res'), '-S', join(out, 'res'), '-A', join(out, 'assets'), '-F', raw],
    // Each is newer than the one before. The table of resources has to lie there unpacked, or newer phones refuse the package.
    ['--version-code', String(Math.floor(Date.now() / 60_000)), '--version-name', version, '-0', 'arsc'],
    ['--min-sdk-version', '26', '--target-sdk-version', '36'],
  ]);

  compile(['android/newer'], join(out, 'newer'));
  compile([join(source, 'java'), join(out, 'names')], join(out, 'classes'), [join(out, 'newer')]);
  const dex = join(out, 'classes.dex');
  const dx = ['-cp', tools.dx, 'com.android.dx.command.Main', '--dex', '--min-sdk-version=26'];
  run('java', [...dx, `--output=${dex}`, join(out, 'classes')]);
  run('aapt', ['add', raw, 'classes.dex'], { cwd: out });
  const aligned = join(out, 'aligned.apk');
  run('zipalign', ['-f', '-p', '4', raw, aligned]);
  sign(aligned, apk);
  // As strictly as a phone looks at it.
  run('apksigner', ['verify', '--min-sdk-version', '26', apk]);
  run('zipalign', ['-c', '-p', '4', apk]);
  return apk;
}
