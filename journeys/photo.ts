// A photo as a phone's camera makes it.
import type { Page } from '@playwright/test';
import { button, screen } from './find';

/** What a phone's camera makes when it is held upright: a lying picture, and the word that it has to be turned. */
export async function heldUpright(page: Page, width: number, height: number): Promise<Buffer> {
  const jpeg = await page.evaluate(
    async ([width, height]) => {
      const canvas = new OffscreenCanvas(width, height);
      const pen = canvas.getContext('2d')!;
      const dots = pen.createImageData(width, height);
      // Noise keeps it heavy.
      for (let at = 0; at < dots.data.length; at++) dots.data[at] = at % 4 === 3 ? 255 : Math.random() * 255;
      pen.putImageData(dots, 0, 0);
      const bytes = new Uint8Array(
        await (await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.7 })).arrayBuffer(),
      );
      let text = '';
      for (let at = 0; at < bytes.length; at += 8192) text += String.fromCharCode(...bytes.subarray(at, at + 8192));
      return btoa(text);
    },
    [width, height] as const,
  );
  const turned = Buffer.from('ffe1002245786966000049492a0008000000010012010300010000000600000000000000', 'hex');
  const bytes = Buffer.from(jpeg, 'base64');
  return Buffer.concat([bytes.subarray(0, 2), turned, bytes.subarray(2)]);
}

/** On the page of a photo: takes another one, and keeps all of it. */
export async function changePhoto(
  page: Page,
  buffer: Buffer,
  [change, way, confirm]: (string | RegExp)[] = ['Modifier la photo', /galerie/i, 'Valider'],
): Promise<void> {
  await button(page, change!).tap();
  const chooser = page.waitForEvent('filechooser');
  await button(page, way!).tap();
  await (await chooser).setFiles({ name: 'photo.jpg', mimeType: 'image/jpeg', buffer });
  await button(screen(page, 'PhotoCropper'), confirm!).tap();
}
