import { readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { mapFiles } from './files';

test('public/map shows the streets that routes follow (else run: node tools/map.mjs)', async () => {
  for (const [name, text] of Object.entries(mapFiles())) {
    const written = await readFile(new URL(`../../public/map/${name}`, import.meta.url), 'utf8');
    expect(written === text, name).toBe(true);
  }
});
