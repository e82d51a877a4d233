// The checkout of a payment vendor, in a frame: what happens in it is between the vendor and the driver.
import { makeAutoObservable } from 'mobx';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { after } from '../../flow/repeat';
import { backKey } from '../../phone/back-key';
import { links } from '../../phone/links';

export class FedapayState {
  isLoading = true;
  readonly #page: Page<'Fedapay'>;

  constructor(page: Page<'Fedapay'>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
    // Only its own button leads out.
    page.onBack = () => true;
    after(page, 20_000, () => this.isLoading && void showMessage('Erreur de connexion'));
  }

  loaded(): void {
    this.isLoading = false;
    backKey.retake();
  }
  explain(): void {
    void showMessage('Transaction sécurisée via Fedapay');
  }
  openOutside(): void {
    links.open(this.#page.needs.url);
  }
  close(): void {
    backKey.retake();
    nav.close(this.#page);
  }
}
