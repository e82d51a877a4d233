// The side menu while it is open: it brings the vehicle up to date, and knows what lies over it.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { SignOut } from '../../tasks/leave-account';

export class _AppDrawerState {
  isAskingSupport = false;
  readonly signOut = new SignOut();

  constructor() {
    makeAutoObservable(this, { signOut: false }, { autoBind: true });
    void repository.fetchAutoMoto();
  }

  askSupport(isAsking: boolean): void {
    this.isAskingSupport = isAsking;
  }
}
