// The ways out of everything that is open: to a new home screen, or to the sign-in page.
import { when } from 'mobx';
import { nav } from './navigator';
import type { Page, Transition } from './page';

const home = { start: 'INSIDE' } as const;

/** Opens a new home shell, which shows the ride in progress if there is one. A call or a ride offer stays above it. */
export const goHome = (transition?: Transition): void => void nav.clearTo('HomePage', home, transition);

/** The same from a page that has done its work, as soon as nothing lies above it: its driver may have accepted a ride meanwhile. */
export const goHomeFrom = (page: Page): void =>
  void when(
    () => nav.isOnTop(page),
    () => goHome(),
    { signal: page.signal },
  );

/** Closes a page; where nothing lies beneath it, a new home shell takes its place. */
export const leavePage = (page: Page): void => nav.leave(page, 'HomePage', home);

/** Nothing of the driver stays open. Whoever is there already has begun to type: several calls may be refused, one after the other. */
export const goToSignIn = (): void => void (nav.shows('LoginPage') || nav.restart('LoginPage', {}, 'slide'));
