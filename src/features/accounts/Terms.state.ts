// Reading the terms of use: the driver follows links in them and comes back, without leaving the app's page.
import { makeAutoObservable } from 'mobx';
import { translation } from '../../lib/translation';
import { links } from '../../phone/links';

export class TermsReader {
  /** The pages read so far, the last one in view. */
  private readonly addresses = [`/terms/${translation.language}/cgu.html`];
  isMissing = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get address(): string {
    return this.addresses.at(-1)!;
  }

  /** Own pages open in place, everything else outside the app. */
  follow(address: string): void {
    if (new URL(address).origin === location.origin) this.addresses.push(address);
    else links.open(address);
  }
  /** False when nothing was read before this page. */
  back(): boolean {
    this.isMissing = false;
    return this.addresses.length > 1 && this.addresses.pop() !== undefined;
  }

  setMissing(isMissing: boolean): void {
    this.isMissing = isMissing;
  }
}
