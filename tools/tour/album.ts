// Takes pictures of screens, one file each, and lays all of them on one sheet.
import { readFile } from 'node:fs/promises';
import type { Page, TestInfo } from '@playwright/test';

export const phones = [
  [412, 820],
  [360, 640],
] as const;
export const languages = ['fr', 'en'] as const;

export function openAlbum(page: Page, info: TestInfo) {
  const pictures: string[] = [];
  return {
    async take(name: string): Promise<void> {
      // Time for the map, and for pictures.
      await page.waitForTimeout(1500);
      const path = info.outputPath(`${name}.png`);
      await page.screenshot({ path });
      pictures.push(`<figure><img src="data:image/png;base64,${await readFile(path, 'base64')}">${name}</figure>`);
    },
    async close(): Promise<void> {
      const sheet = await page.context().newPage();
      await sheet.setViewportSize({ width: 1800, height: 1000 });
      await sheet.setContent(
        `<!doctype html><style>
          body { display: grid; grid-template-columns: repeat(7, 1fr); gap: 12px; margin: 12px; background: #bbb }
          figure { margin: 0; font: 13px sans-serif }
          img { display: block; width: 100%; margin-bottom: 4px }
        </style>${pictures.join('')}`,
      );
      await sheet.screenshot({ path: info.outputPath('all.png'), fullPage: true });
    },
  };
}
