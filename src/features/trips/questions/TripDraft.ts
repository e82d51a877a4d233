// A carpool trip while its driver answers the questions about it: the record, and what belongs to it on maps.
import { makeAutoObservable, observable } from 'mobx';
import type { Slot } from '../../../data/operations/carpool';
import { Entry } from '../../../flow/entry';
import { Stamp } from '../../../lib/stamp';
import type { AutoMoto } from '../../../records/account';
import { newTravel } from '../../../records/trip';
import type { Lieu, Travel } from '../../../records/trip';
import { ExactPlace } from './ExactPlace';
import { Roads } from './Roads';

function beginning(): Partial<Travel> {
  const now = Stamp.local();
  return {
    ...newTravel(),
    dateHeureDepart: now,
    dateHeureDepartRetour: now,
    dateHeureArrive: now,
    dateHeureArriveRetour: now,
    dateAnnulation: now,
    idEvent: 0,
  };
}

const isSamePlace = (one: Lieu, other: Lieu | undefined) =>
  one.latitude === other?.latitude && one.longitude === other?.longitude;

export class TripDraft {
  /** What is not answered yet is missing. */
  readonly travel: Partial<Travel> = observable(beginning(), {}, { deep: false });
  /** Both ends as they were found; the trip takes them over when the driver goes on. */
  departPlace: Lieu | undefined;
  arrivalPlace: Lieu | undefined;
  readonly meeting = new ExactPlace();
  readonly dropOff = new ExactPlace();
  readonly roads = new Roads();
  /** Holds no digit: phone numbers are not given away here. */
  readonly comment = new Entry({ format: text => text.replace(/\d/g, '') });
  /** The one that the driver has picked for this trip. */
  vehicle: AutoMoto | undefined;
  /** The trip as it stands, where the driver changes one. */
  published: Travel | undefined;
  /** The times for which the platform has last said that the driver is free. */
  slot: Slot | undefined;

  constructor() {
    makeAutoObservable(
      this,
      { travel: false, meeting: false, dropOff: false, roads: false, comment: false },
      { autoBind: true, deep: false },
    );
  }

  /** Takes over what is known of a trip already. */
  take(travel: Partial<Travel>): void {
    Object.assign(this.travel, travel);
    this.departPlace = travel.lieuDepart;
    this.arrivalPlace = travel.lieuArrivee;
    this.meeting.take(travel.lieuDeRencontreDepart, travel.lieuDepart);
    this.dropOff.take(travel.lieuDeRencontreArrivee, travel.lieuArrivee);
    this.comment.text = travel.comment ?? '';
  }
  change(published: Travel): void {
    this.take(published);
    this.published = published;
  }
  /** Writes answers into the trip. */
  answer(answers: Partial<Travel>): void {
    Object.assign(this.travel, answers);
  }

  chooseDepart(place: Lieu): void {
    if (!isSamePlace(place, this.departPlace)) this.meeting.moveTo(place);
    this.departPlace = place;
  }
  chooseArrival(place: Lieu): void {
    if (!isSamePlace(place, this.arrivalPlace)) this.dropOff.moveTo(place);
    this.arrivalPlace = place;
  }
  pickVehicle(vehicle: AutoMoto): void {
    this.vehicle = vehicle;
    this.answer({ autoId: vehicle.id });
  }
  keepSlot(slot: Slot): void {
    this.slot = slot;
  }
}
