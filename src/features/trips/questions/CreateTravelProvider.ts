// A carpool trip while its driver answers the questions about it: the record, what belongs to it on maps, and its price.
import { makeAutoObservable, observable } from 'mobx';
import { Entry } from '../../../flow/entry';
import { Stamp } from '../../../lib/stamp';
import type { AutoMoto } from '../../../records/account';
import { newTravel } from '../../../records/trip';
import type { Lieu, Prix, Travel } from '../../../records/trip';
import { ExactPlace, whereIs } from './ExactPlace';
import { Roads } from './Roads';
import { at, nowInBenin } from './times';
import type { Time } from './times';

/** In FCFA. */
const STEP = 25;

/** It leaves today; an hour of 00:00 is none yet. */
function beginning() {
  const today = nowInBenin().startOfDay();
  return {
    ...newTravel(),
    regulierDepartAller: [] as Stamp[],
    regulierDepartRetour: [] as Stamp[],
    dateHeureDepart: today,
    dateHeureDepartRetour: today,
    dateHeureArrive: today,
    dateHeureArriveRetour: today,
    dateAnnulation: Stamp.local(),
    idEvent: 0,
  };
}

const isSamePlace = (one: Lieu, other: Lieu | undefined) =>
  one.latitude === other?.latitude && one.longitude === other?.longitude;

const without = (days: readonly Stamp[], day: Stamp) => days.filter(other => !other.sameDay(day));
const withDay = (days: readonly Stamp[], day: Stamp) => [...without(days, day), day].toSorted((a, b) => a.ms - b.ms);

export class CreateTravelProvider {
  /** What is not answered yet is missing. */
  readonly travel: Partial<Travel> & ReturnType<typeof beginning>;
  /** The trip as it stands, where the driver changes one. */
  readonly published: Travel | undefined;
  readonly meeting = new ExactPlace();
  readonly dropOff = new ExactPlace();
  readonly roads = new Roads();
  /** Holds no digit: phone numbers are not given away here. */
  readonly comment = new Entry({ format: text => text.replace(/\d/g, '') });
  /** The one that the driver has picked for this trip. */
  vehicle: AutoMoto | undefined;
  wantToEdit = false;
  travelPrice = 0;
  suggestedPrice = 0;
  minPrice = 0;
  amberPrice = 0;
  redPrice = 0;

  constructor(known: Partial<Travel> = {}, published?: Travel) {
    this.travel = observable(Object.assign(beginning(), known), {}, { deep: false });
    this.published = published;
    this.meeting.takeOver(known.lieuDeRencontreDepart, known.lieuDepart);
    this.dropOff.takeOver(known.lieuDeRencontreArrivee, known.lieuArrivee);
    this.comment.text = known.comment ?? '';
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
  }

  /** Writes answers into the trip. */
  answer(answers: Partial<Travel>): void {
    Object.assign(this.travel, answers);
  }

  chooseDepart(place: Lieu): void {
    if (!isSamePlace(place, this.travel.lieuDepart)) this.meeting.moveTo(place);
    this.answer({ lieuDepart: place });
  }
  chooseArrival(place: Lieu): void {
    if (!isSamePlace(place, this.travel.lieuArrivee)) this.dropOff.moveTo(place);
    this.answer({ lieuArrivee: place });
  }

  /** Those between its two places, unless they are there: the road has gaps in its network. */
  findRoads(): void {
    const [from, to] = [whereIs(this.travel.lieuDepart), whereIs(this.travel.lieuArrivee)];
    if (from && to) void this.roads.find(from, to);
  }

  setStartHour(time: Time): void {
    this.answer({ dateHeureDepart: at(this.travel.dateHeureDepart, time) });
  }
  setReturnHour(time: Time): void {
    this.answer({ dateHeureDepartRetour: at(this.travel.dateHeureDepartRetour, time) });
  }
  addStartDays(day: Stamp): void {
    this.answer({ regulierDepartAller: withDay(this.travel.regulierDepartAller, day) });
  }
  removeStartDays(day: Stamp): void {
    this.answer({ regulierDepartAller: without(this.travel.regulierDepartAller, day) });
  }
  addReturnDays(day: Stamp): void {
    this.answer({ regulierDepartRetour: withDay(this.travel.regulierDepartRetour, day) });
  }
  removeReturnDays(day: Stamp): void {
    this.answer({ regulierDepartRetour: without(this.travel.regulierDepartRetour, day) });
  }

  pickVehicle(vehicle: AutoMoto): void {
    this.vehicle = vehicle;
    this.answer({ autoId: vehicle.id });
  }

  setTravelPriceObject({ prix, prixMin, prixJaune, prixRouge }: Prix): void {
    [this.suggestedPrice, this.minPrice, this.amberPrice, this.redPrice] = [prix, prixMin, prixJaune, prixRouge];
  }
  /** The driver wants to change the price, and begins with the suggested one. */
  updateWantToEdit(wantsTo: boolean): void {
    this.wantToEdit = wantsTo;
    if (wantsTo) this.travelPrice = this.suggestedPrice;
  }
  incrementTravelPrice(): void {
    if (this.travelPrice + STEP <= this.redPrice) this.travelPrice += STEP;
  }
  decrementTravelPrice(): void {
    if (this.travelPrice - STEP >= this.minPrice) this.travelPrice -= STEP;
  }
}
