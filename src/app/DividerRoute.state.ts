// Decides what stands in the place of the logo: the permissions gate, the landing page or the home shell.
import { makeAutoObservable, reaction } from 'mobx';
import type { Page } from '../flow/page';
import { after } from '../flow/repeat';
import { firstPicture } from '../lib/first-picture';
import { settings } from '../lib/settings';
import { permissionsService } from '../services/PermissionsService';
import { session } from '../services/session';

type First = 'PermissionsManagerPage' | 'LandingPage' | 'HomePage';

export class _DividerRouteState {
  /** None while the logo stands. */
  screen: First | undefined;
  readonly #page: Page<'DividerRoute'>;

  /** `fetchScreen` gets a screen's file ahead of time. */
  constructor(page: Page<'DividerRoute'>, fetchScreen: (name: First) => Promise<unknown>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
    void this.start(fetchScreen);
  }

  private get due(): First {
    if (!permissionsService.hasAllPermissions) return 'PermissionsManagerPage';
    return session.signedIn ? 'HomePage' : 'LandingPage';
  }
  /** What is to be shown now; while another page covers this one, nothing changes beneath. */
  private get next(): First {
    // It gives way to other pages only: a ride may be running in it.
    const isHome = this.screen === 'HomePage';
    const isAsked = this.screen === 'PermissionsManagerPage' && permissionsService.awaitsConsent;
    return this.screen && (this.#page.resting || isHome || isAsked) ? this.screen : this.due;
  }

  private async start(fetchScreen: (name: First) => Promise<unknown>): Promise<void> {
    const left = settings.logoTime - (this.#page.needs.stood ?? 0);
    const stood = left > 0 && new Promise<void>(done => void after(this.#page, left, done));
    // Beneath the screen of an address nobody sees it yet.
    if (this.#page.resting) await firstPicture.whenComplete();
    // Behind the gate the next screen is ready too.
    const files = [fetchScreen(session.signedIn ? 'HomePage' : 'LandingPage')];
    await permissionsService.checkPermissions();
    files.push(fetchScreen(this.due));
    // The logo stands until a file is there; one that does not come is asked for again in its place.
    await Promise.allSettled(files);
    await stood;
    const stop = reaction(() => this.next, this.show, { fireImmediately: true });
    this.#page.signal.addEventListener('abort', stop);
  }

  private show(screen: First): void {
    this.screen = screen;
  }
}
