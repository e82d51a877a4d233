// `npm run android -- https://…`: builds the Android package of the app that is served at this address.
import { existsSync, statSync } from 'node:fs';
import { join, relative } from 'node:path';
import { buildAndroidPackage, prepareAndroidProject } from './android-package.mjs';
import { fetchAndroidTools, tools } from './android-tools.mjs';
import { giveUp } from './checks.mjs';

const [given = ''] = process.argv.slice(2);
const address = URL.canParse(given) ? new URL(given) : undefined;
if (address?.protocol !== 'https:' || address.pathname !== '/') {
  giveUp('Which address is the app served at? npm run android -- https://app.example.bj');
}
if (!existsSync('dist/index.html')) giveUp('There is no built app yet: npm run build');
if (process.env.KEYSTORE && !existsSync(process.env.KEYSTORE)) giveUp('There is no key at KEYSTORE.');

const place = join(tools.cache, 'package');
prepareAndroidProject('dist', address.origin, place);
if (!fetchAndroidTools()) {
  giveUp(`Android Studio can build the project in "android" now. Without it the package is built on Debian alone, as root and with a
network; where a tool can be had no longer, android/README.md tells what to do.`);
}

let apk;
try {
  apk = buildAndroidPackage(place);
} catch {
  giveUp('The package was not built: the lines above say why.');
}
console.log(`${relative('.', apk)}, ${(statSync(apk).size / 1e6).toFixed(1)} MB, for ${address.origin}`);
if (!process.env.KEYSTORE)
  console.log('It is signed with a key for trying: set KEYSTORE and KEY_PASSWORD for a release.');
