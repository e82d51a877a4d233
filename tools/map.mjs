// Writes the map's style, its data and its typeface to public/map: `node tools/map.mjs` after a change in simulator/maps.
import { copyFile, mkdir, writeFile } from 'node:fs/promises';
import { runnerImport } from 'vite';

const folder = new URL('../public/map/', import.meta.url);
const font = new URL('../node_modules/@fontsource/poppins/', import.meta.url);

const { module } = await runnerImport(new URL('../simulator/maps/files.ts', import.meta.url).pathname);
await mkdir(folder, { recursive: true });
for (const [name, text] of Object.entries(module.mapFiles())) await writeFile(new URL(name, folder), text);
await copyFile(new URL('files/poppins-latin-500-normal.woff2', font), new URL('poppins-500.woff2', folder));
await copyFile(new URL('LICENSE', font), new URL('poppins-licence.txt', folder));
