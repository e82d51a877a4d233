import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const read = (file: string) => readFileSync(file, 'utf8');

test('the README lists every setting with its default', () => {
  const inCode = new Map<string, string>();
  const named = /(?:env\.|setting: ')([A-Z_]+)(?:\s*(?:\?\?|\|\|)\s*(?:sample\()?(?:env\.|(own\())?'?([^')]*))?/g;
  for (const file of ['scripts/serve.mjs', 'scripts/server.mjs', 'scripts/services.mjs', 'src/lib/settings.ts']) {
    for (const [, name, isPath, value = ''] of read(file).matchAll(named)) {
      if (!inCode.get(name!)) inCode.set(name!, isPath ? value || '/' : value);
    }
  }
  const rows = read('README.md').matchAll(/^\| `([A-Z_]+)` \| (?:`(.*?)` )?\|/gm);
  const listed = [...rows].map(([, name, value = '']) => [name, value.replace('\\|', '|')]);
  expect(Object.fromEntries(listed)).toEqual(Object.fromEntries(inCode));
});
