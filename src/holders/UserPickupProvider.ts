// What the driver enters for a street pickup, before it starts.
import { makeAutoObservable, observableRef } from 'mobx';
import { Entry } from '../flow/entry';
import type { Page } from '../flow/page';
import { PhoneEntry } from '../flow/phone-entry';
import type { VehicleClass } from '../lib/vehicles';
import type { Lieu } from '../records/trip';
import { session } from '../services/session';

/** The types that a vehicle class may offer: a car also every simpler one. */
const offers: Record<VehicleClass, readonly VehicleClass[] | undefined> = {
  ZEM: ['ZEM'],
  TRICYCLE: ['TRICYCLE'],
  FLEX: ['FLEX'],
  BASIC: ['FLEX', 'BASIC'],
  CONFORT: ['FLEX', 'BASIC', 'CONFORT'],
  VIP: ['FLEX', 'BASIC', 'CONFORT', 'VIP'],
  BUS: undefined,
};

export class UserPickupProvider {
  phoneController = new PhoneEntry();
  destinationController = new Entry();
  codeParrainController = new Entry();
  destination: Lieu | undefined;
  pickupList: readonly string[] = [''];
  typePickup = '';

  constructor() {
    makeAutoObservable(
      this,
      {
        phoneController: observableRef,
        destinationController: observableRef,
        codeParrainController: observableRef,
        destination: observableRef,
        pickupList: observableRef,
      },
      { autoBind: true },
    );
    session.whenEnding(() => {
      this.empty();
      this.offer(['']);
    });
  }

  /** Begins anew, with the country of the phone's SIM as soon as it is known. */
  initData(page: Page): void {
    this.empty();
    void this.phoneController.followSim(page);
  }
  private empty(): void {
    this.phoneController = new PhoneEntry();
    this.destinationController = new Entry();
    this.codeParrainController = new Entry();
    this.destination = undefined;
  }

  /** A class that is not known leaves the offer as it is. */
  initPickupList(vehicleClass: string): void {
    const list = Object.hasOwn(offers, vehicleClass) && offers[vehicleClass as VehicleClass];
    if (list) this.offer(list);
  }
  private offer(list: readonly string[]): void {
    this.pickupList = list;
    this.typePickup = list[0]!;
  }

  setTypePickup(type: string): void {
    this.typePickup = type;
  }
  setDestination(place?: Lieu): void {
    this.destination = place;
  }
  setDestinationController(name: string): void {
    this.destinationController.type(name);
  }
}

export const userPickupProvider = new UserPickupProvider();
