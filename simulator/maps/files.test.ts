import { readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { mapFiles } from './files';

test('public/map shows the streets that routes follow (else run: node tools/map.mjs)', async () => {
  for (const [name, data] of Object.entries(mapFiles())) {
    const written = await readFile(new URL(`../../public/map/${name}`, import.meta.url));
    expect(written.equals(Buffer.from(data as Uint8Array)), name).toBe(true);
  }
});
