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
    if (!this.#following) connectivity.watch(this.take);
    this.#following = true;
    this.checkConnection();
  }
  checkConnection(): void {
    this.take(connectivity.online());
  }

  private take(online: boolean): void {
    this.isConnected = online;
  }
}

export const checkInternetProvider = new CheckInternetProvider();
