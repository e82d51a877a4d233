// Every finished screen on a common phone and on a small one, in both languages, and all of them on one sheet.
import { readFile } from 'node:fs/promises';
import { allowed, chooseLanguage } from '../../journeys/driver';
import { test } from '../../journeys/fixtures';
import { finishedScreens, openScreen } from '../../journeys/screens';

test.use({ ...allowed, contextOptions: { reducedMotion: 'reduce' } });

for (const [width, height] of [
  [412, 820],
  [360, 640],
] as const) {
  for (const language of ['fr', 'en'] as const) {
    test(`${language} ${width}`, async ({ page, context }, info) => {
      await page.setViewportSize({ width, height });
      const names = await finishedScreens(page);
      await chooseLanguage(page, language);

      const pictures: string[] = [];
      for (const name of names) {
        await openScreen(page, name);
        // Time for the map, and for pictures.
        await page.waitForTimeout(1500);
        const path = info.outputPath(`${name}.png`);
        await page.screenshot({ path });
        pictures.push(`<figure><img src="data:image/png;base64,${await readFile(path, 'base64')}">${name}</figure>`);
      }

      const sheet = await context.newPage();
      await sheet.setViewportSize({ width: 1800, height: 1000 });
      await sheet.setContent(
        `<!doctype html><style>
          body { display: grid; grid-template-columns: repeat(7, 1fr); gap: 12px; margin: 12px; background: #bbb }
          figure { margin: 0; font: 13px sans-serif }
          img { display: block; width: 100%; margin-bottom: 4px }
        </style>${pictures.join('')}`,
      );
      await sheet.screenshot({ path: info.outputPath('all.png'), fullPage: true });
    });
  }
}
