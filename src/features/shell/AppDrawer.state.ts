// The side menu while it is open: it brings the vehicle up to date.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { SignOut } from '../../tasks/leave-account';

export class _AppDrawerState {
  readonly signOut = new SignOut();
  /** The platform has told the vehicle since the menu was opened. */
  hasVehicle = false;

  constructor() {
    makeAutoObservable(this, { signOut: false }, { autoBind: true });
    void this.readVehicle();
  }

  private async readVehicle(): Promise<void> {
    let hasFailed = false;
    await repository.fetchAutoMoto(() => (hasFailed = true));
    this.hasVehicle = !hasFailed;
  }
}
