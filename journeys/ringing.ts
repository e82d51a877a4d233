// What a driver hears of the app: the sounds that go on at this moment.
import type { Page } from '@playwright/test';

/** Call it before the page opens. */
export const countRinging = (page: Page): Promise<unknown> =>
  page.addInitScript(() => {
    const { play, pause } = HTMLMediaElement.prototype;
    const ringing = new Set<HTMLMediaElement>();
    const tell = () => (document.documentElement.dataset.ringing = String(ringing.size));
    HTMLMediaElement.prototype.play = async function () {
      await play.call(this);
      if (this.loop) ringing.add(this);
      tell();
    };
    HTMLMediaElement.prototype.pause = function () {
      ringing.delete(this);
      tell();
      pause.call(this);
    };
  });

export const ringing = (page: Page): Promise<string | null> => page.locator('html').getAttribute('data-ringing');
