// Whether the phone has a network, for the screens that are of no use without one.
import { makeAutoObservable } from 'mobx';
import { connectivity } from '../phone/connectivity';

export class CheckInternetProvider {
  isConnected = true;
  #following = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** Follows the network; a repeated call changes nothing. */
  CheckUserConnectionLive(): void {
    if (this.#following) return;
    this.#following = true;
    connectivity.watch(this.checkConnection);
    this.checkConnection();
  }
  checkConnection(): void {
    this.isConnected = connectivity.online();
  }
}

export const checkInternetProvider = new CheckInternetProvider();
