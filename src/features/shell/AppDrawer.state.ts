// The side menu while it is open: it brings the vehicle up to date, and asks before it signs the driver out.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { goToSignIn } from '../../flow/home';
import { session } from '../../services/session';

export class _AppDrawerState {
  /** What lies over the menu. */
  over: 'support' | 'logout' | undefined;
  /** Whether the next sign-in may be by fingerprint. */
  keepSessionActive = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
    void repository.fetchAutoMoto();
  }

  show(over?: 'support' | 'logout'): void {
    this.over = over;
    this.keepSessionActive = false;
  }
  toggleKeep(): void {
    this.keepSessionActive = !this.keepSessionActive;
  }

  async handleLogout(): Promise<void> {
    const isKept = this.keepSessionActive;
    this.show();
    if (!isKept) await repository.forgetSignIn();
    await session.end();
    goToSignIn();
  }
}
