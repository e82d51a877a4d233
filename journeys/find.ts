// What a journey sees and taps, found by the words that the driver reads.
import type { Locator, Page, Request } from '@playwright/test';

export const button = (on: Page | Locator, name: string) => on.getByRole('button', { name, exact: true });
export const field = (on: Page | Locator, name: string) => on.getByRole('textbox', { name, exact: true });

const SCREENS = '[data-screen]:not([data-leaving])';
export const screen = (page: Page, name: string) => page.locator(`${SCREENS}[data-screen=${name}]`);
/** The names of the open screens, the first one beneath. */
export const screens = (page: Page) =>
  page.locator(SCREENS).evaluateAll(all => all.map(({ dataset }) => dataset.screen));

/** Stands above the home shell's body. */
export const greeting = (page: Page) => page.getByRole('heading', { name: /^Bonjour/ });
/** The buttons at the lower edge of a ride, from left to right. */
export const actions = (page: Page) => page.getByRole('group', { name: 'Course' }).getByRole('button');

/** The phone's back key. */
export const pressBack = (page: Page) => page.evaluate(() => history.back());

/** Collects what the app asks of the back end from now on, below a path. */
export function watchRequests(page: Page, path: string): Request[] {
  const requests: Request[] = [];
  page.on('request', request => {
    if (new URL(request.url()).pathname.startsWith(`/api${path}`)) requests.push(request);
  });
  return requests;
}
export const bodies = (requests: Request[]) => requests.map(request => request.postDataJSON());
