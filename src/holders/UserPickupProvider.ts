// What the driver enters for a street pickup, before it starts.
import { makeAutoObservable } from 'mobx';
import type { Lieu } from '../records/trip';
import { session } from '../services/session';

export class UserPickupProvider {
  /** Where the passenger wants to go. */
  destination: Lieu | undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    session.whenEnding(() => this.setDestination());
  }

  setDestination(place?: Lieu): void {
    this.destination = place;
  }
}

export const userPickupProvider = new UserPickupProvider();
