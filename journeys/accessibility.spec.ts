// Everybody can read and use every finished screen, as far as a program can tell.
import { AxeBuilder } from '@axe-core/playwright';
import { allowed } from './driver';
import { expect, test } from './fixtures';
import { finishedScreens, openScreen } from './screens';

/** The brand's own colours, whichever of the two is the text; every other pair needs the full contrast. */
const BRAND = [['#00983a', '#ffffff']];

// A text that is still fading in has no colour of its own.
test.use({ ...allowed, contextOptions: { reducedMotion: 'reduce' } });
test.setTimeout(180_000);

const TESTS = 4;
for (let part = 0; part < TESTS; part++) {
  test(`no finished screen has a serious fault (${part + 1} of ${TESTS})`, async ({ page }) => {
    const names = await finishedScreens(page);
    expect(names).toContain('HomePage');
    for (const name of names.filter((_, index) => index % TESTS === part)) {
      await openScreen(page, name);
      // In this mode no second page opens, which would take the screen's place in front.
      const { violations } = await new AxeBuilder({ page }).setLegacyMode().analyze();
      const faults = violations
        .filter(({ impact }) => impact === 'serious' || impact === 'critical')
        .flatMap(({ id, nodes }) => nodes.map(({ any, target }) => ({ id, target: target.join(' '), ...any[0]?.data })))
        .filter(({ fgColor, bgColor }) => !BRAND.some(pair => pair.includes(fgColor) && pair.includes(bgColor)))
        .map(({ id, target, fgColor, bgColor }) => `${id}: ${target}${fgColor ? `, ${fgColor} on ${bgColor}` : ''}`);
      expect.soft(faults, name).toEqual([]);
    }
  });
}
