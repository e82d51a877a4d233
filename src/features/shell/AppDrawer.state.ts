// The side menu while it is open: it brings the vehicle up to date.
import { repository } from '../../data/repository';
import { SignOut } from '../../tasks/leave-account';

export class _AppDrawerState {
  readonly signOut = new SignOut();

  constructor() {
    void repository.fetchAutoMoto();
  }
}
