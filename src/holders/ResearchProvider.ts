// The carpool trip that the driver is looking at.
import { makeAutoObservable } from 'mobx';
import type { Travel } from '../records/trip';
import { session } from '../services/session';

export class ResearchProvider {
  selectedTravel: Travel | undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    session.whenEnding(() => this.setSelectedTravel());
  }

  setSelectedTravel(travel?: Travel): void {
    this.selectedTravel = travel;
  }
}

export const researchProvider = new ResearchProvider();
