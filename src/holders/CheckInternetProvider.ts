// Whether the phone has a network, for the screens that are of no use without one.
import { makeAutoObservable } from 'mobx';
import { clock } from '../phone/clock';
import { connectivity } from '../phone/connectivity';

/** On the move the line breaks for a moment again and again: only a longer gap counts, in milliseconds. */
const GAP = 2000;

export class CheckInternetProvider {
  isConnected = true;
  #following = false;
  #stop: (() => void) | undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** Follows the network; a repeated call changes nothing. */
  CheckUserConnectionLive(): void {
    if (this.#following) return;
    this.#following = true;
    connectivity.watch(online => {
      if (online) this.set(true);
      else this.#stop ??= clock.after(GAP, this.checkConnection);
    });
    // Nobody knows for how long it has been missing.
    this.checkConnection();
  }
  checkConnection(): void {
    this.set(connectivity.online());
  }

  private set(online: boolean): void {
    this.#stop?.();
    this.#stop = undefined;
    this.isConnected = online;
  }
}

export const checkInternetProvider = new CheckInternetProvider();
