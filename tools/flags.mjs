// Writes the countries' flags to public/flags as small pictures: `node tools/flags.mjs` after a change in src/lib/countries.ts.
import { copyFile, mkdir, readFile, writeFile } from 'node:fs/promises';
import { chromium } from '@playwright/test';
import { runnerImport } from 'vite';
import { findChromium } from '../scripts/chromium.mjs';

const icons = new URL('../node_modules/country-flag-icons/', import.meta.url);
const folder = new URL('../public/flags/', import.meta.url);

// The Netherlands Antilles are no country any more, and the package has no flag of theirs.
const star = (x, y) => `<path transform="translate(${x} ${y})" d="M0-22 5-7h16L8 3l5 15L0 9l-13 9 5-15-13-10h16z"/>`;
const antilles = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 513 342">
  <path fill="#fff" d="M0 0h513v342H0z"/><path fill="#d80027" d="M200 0h113v342H200z"/>
  <path fill="#0052b4" d="M0 114h513v114H0z"/>
  <g fill="#fff">${star(256, 142)}${star(196, 163)}${star(317, 163)}${star(222, 203)}${star(291, 203)}</g></svg>`;

const { module } = await runnerImport(new URL('../src/lib/countries.ts', import.meta.url).pathname);
await mkdir(folder, { recursive: true });
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
for (const { isoCode } of module.countryList) {
  const svg = isoCode === 'AN' ? antilles : await readFile(new URL(`3x2/${isoCode}.svg`, icons), 'utf8');
  const picture = await page.evaluate(async svg => {
    // Three pixels for each point of the 20 × 15 that a flag takes on the screen.
    const [width, height] = [60, 45];
    const image = new Image(width, height);
    const stretched = svg.replace('<svg ', `<svg width="${width}" height="${height}" preserveAspectRatio="none" `);
    image.src = `data:image/svg+xml,${encodeURIComponent(stretched)}`;
    await image.decode();
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d').drawImage(image, 0, 0, width, height);
    return canvas.toDataURL('image/png').split(',')[1];
  }, svg);
  await writeFile(new URL(`${isoCode.toLowerCase()}.png`, folder), picture, 'base64');
}
await browser.close();
await copyFile(new URL('LICENSE', icons), new URL('licence.txt', folder));
