// What a journey sees and taps, found by the words that the driver reads.
import type { FrameLocator, Locator, Page, Request } from '@playwright/test';

type Where = Page | Locator | FrameLocator;
type Words = string | RegExp;
type Role = Parameters<Page['getByRole']>[0];
type Options = Parameters<Page['getByRole']>[1];

/** A page on its way out, and what rests beneath a question, are still there: the driver no longer means them. */
const inReach = (found: Locator) => found.locator('xpath=self::*[not(ancestor-or-self::*[@inert])]');

/** What has these words in it, or with `exact` no others. */
export const text = (on: Where, words: Words, options?: { exact?: boolean }) => inReach(on.getByText(words, options));
export const label = (on: Where, words: Words, options?: { exact?: boolean }) => inReach(on.getByLabel(words, options));
/** A dialog, a heading, a status…, by its whole name or by what else tells it from others. */
export const role = (on: Where, role: Role, name?: Words | Options) => {
  const isName = typeof name === 'string' || name instanceof RegExp;
  return inReach(on.getByRole(role, isName ? { name, exact: true } : name));
};
export const button = (on: Where, name: Words) => role(on, 'button', name);
export const field = (on: Where, name: Words) => role(on, 'textbox', name);
/** Writes into several fields, each by its name. */
export async function fillIn(on: Where, texts: Record<string, string>): Promise<void> {
  for (const [name, text] of Object.entries(texts)) await field(on, name).fill(text);
}
/** What an open question or sheet lies over: the driver reads it, and cannot tap it. */
export const beneath = (page: Page) => page.locator('[data-screen]:not([inert]) > [inert]:first-child');

const SCREENS = '[data-screen]:not([data-leaving])';
export const screen = (page: Page, name: string) => page.locator(`${SCREENS}[data-screen=${name}]`);
/** The names of the open screens, the first one beneath. */
export const screens = (page: Page) =>
  page.locator(SCREENS).evaluateAll(all => all.map(({ dataset }) => dataset.screen));

/** Once no page is on its way in or out: until then a place on the screen is still to change. */
export const settled = (page: Page) =>
  page.waitForFunction(() =>
    [...document.querySelectorAll('[data-screen]')].every(
      screen => !screen.matches('[data-leaving]') && screen.getAnimations().every(one => one.playState !== 'running'),
    ),
  );

/** Stands above the home shell's body. */
export const greeting = (page: Page) => role(page, 'heading', /^Bonjour/);
/** The buttons at the lower edge of a ride, from left to right. */
export const actions = (page: Page) => role(role(page, 'group', 'Course'), 'button');

/** The phone's back key: once the app has drawn what it does about it. */
export const pressBack = (page: Page) =>
  page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame);
    // The app comes back to its seat after each press: nobody is so fast that they press before.
    while (history.state?.place > 0 && navigation.canGoForward) await frame();
    const heard = new Promise(done => addEventListener('popstate', done, { once: true }));
    history.back();
    await heard;
    await frame();
    await frame();
  });

/** Collects what the app asks of the back end from now on, below a path. */
export function watchRequests(page: Page, path: string): Request[] {
  const requests: Request[] = [];
  page.on('request', request => {
    if (new URL(request.url()).pathname.startsWith(`/api${path}`)) requests.push(request);
  });
  return requests;
}
export const bodies = (requests: Request[]) => requests.map(request => request.postDataJSON());
