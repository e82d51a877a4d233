// Every screen on a common phone and on a small one, in both languages, and all of them on one sheet.
import { allowed, chooseLanguage } from '../../journeys/driver';
import { test } from '../../journeys/fixtures';
import { screenNames, openScreen } from '../../journeys/screens';
import { languages, openAlbum, phones } from './album';

test.use({ ...allowed, contextOptions: { reducedMotion: 'reduce' } });

for (const [width, height] of phones) {
  for (const language of languages) {
    test(`${language} ${width}`, async ({ page }, info) => {
      await page.setViewportSize({ width, height });
      const names = await screenNames(page);
      await chooseLanguage(page, language);
      const album = openAlbum(page, info);
      for (const name of names) {
        await openScreen(page, name);
        await album.take(name);
      }
      await album.close();
    });
  }
}
