// Takes a guide's pictures one after the other. What the driver has to tap stands out, with a hand that points to it.
// oxlint-disable unicorn/no-array-fill-with-reference-type -- what is filled here are outlines
import { writeFile } from 'node:fs/promises';
import { expect } from '@playwright/test';
import type { Locator, Page } from '@playwright/test';
import { pictureOf } from '../../src/features/guides/guides';
import type { GuideName } from '../../src/features/guides/guides';

interface Mark {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Runs in a browser: the picture with its marks, as WebP in base64. */
async function draw({ png, marks, scale }: { png: string; marks: Mark[]; scale: number }) {
  const picture = await createImageBitmap(await (await fetch(`data:image/png;base64,${png}`)).blob());
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const pen = canvas.getContext('2d')!;
  pen.drawImage(picture, 0, 0);
  pen.scale(scale, scale);

  const around = ({ x, y, width, height }: Mark) => {
    const outline = new Path2D();
    // The whole ring is in the picture, also around something that reaches from edge to edge.
    const left = Math.max(3, x - 5);
    const right = Math.min(picture.width / scale - 3, x + width + 5);
    outline.roundRect(left, y - 5, right - left, height + 10, Math.min(height / 2 + 5, 18));
    return outline;
  };
  const target = marks[0];
  if (target) {
    const shade = new Path2D();
    shade.rect(0, 0, picture.width, picture.height);
    marks.forEach(mark => shade.addPath(around(mark)));
    pen.fillStyle = 'rgb(0 0 0 / 40%)';
    pen.fill(shade, 'evenodd');
    pen.lineWidth = 5;
    pen.strokeStyle = '#fabb00';
    pen.stroke(around(target));

    // Its finger ends at 10 / 1.5.
    const hand = new Path2D(
      'M10 1.5c-1.1 0-2 .9-2 2V14l-1.6-1.7c-.9-1-2.3-1.1-3.1-.3-.8.8-.7 2 0 3l4.6 6.2c1 1.4 2.7 2.3 4.6 2.3h2.6' +
        'c3.8 0 6.4-2.6 6.4-6.4v-4.6c0-1.1-.8-1.9-1.8-1.9s-1.7.8-1.7 1.8v-1.1c0-1.1-.8-1.9-1.8-1.9s-1.8.8-1.8 1.8' +
        'v-.7c0-1.1-.8-1.9-1.8-1.9-.2 0-.4 0-.6.1V3.5c0-1.1-.9-2-2-2z',
    );
    const isLow = target.y + target.height / 2 + 60 > picture.height / scale;
    pen.translate(
      target.x + target.width - Math.min(target.width * 0.2, 36),
      target.y + target.height * (isLow ? 0.3 : 0.7),
    );
    if (isLow) pen.rotate(Math.PI);
    pen.scale(2.8, 2.8);
    pen.translate(-10, -1.5);
    pen.lineWidth = 1.4;
    pen.lineJoin = 'round';
    pen.strokeStyle = '#222';
    pen.fillStyle = '#fff';
    pen.fill(hand);
    pen.stroke(hand);
  }

  const blob = await canvas.convertToBlob({ type: 'image/webp', quality: 0.7 });
  const bytes = new Uint8Array(await blob.arrayBuffer());
  return btoa(Array.from(bytes, byte => String.fromCodePoint(byte)).join(''));
}

export async function openCamera(page: Page, guide: GuideName) {
  const studio = await page.context().newPage();
  let taken = 0;

  /** A picture of the screen at rest; the hand points to the first thing given, and the others stand out beside it. */
  async function show(...targets: Locator[]) {
    await targets[0]?.scrollIntoViewIfNeeded();
    // Pages, sheets and the map have arrived, and no message lies over the buttons.
    await page.waitForTimeout(1500);
    await expect(page.locator('[data-tone]')).toHaveCount(0);
    const marks = await Promise.all(targets.map(async target => (await target.boundingBox())!));
    const png = (await page.screenshot()).toString('base64');
    const scale = await page.evaluate(() => devicePixelRatio);
    const picture = await studio.evaluate(draw, { png, marks, scale });
    await writeFile(new URL(`../../public${pictureOf(guide, taken++)}`, import.meta.url), picture, 'base64');
  }
  return {
    show,
    /** Shows what to tap, and taps it. */
    async tap(target: Locator, ...filled: Locator[]) {
      await show(target, ...filled);
      await target.tap();
    },
  };
}
