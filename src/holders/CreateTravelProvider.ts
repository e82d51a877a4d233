// What the questions about a carpool trip share: its kind, the days and hours to choose from and those chosen, its price.
import { makeAutoObservable } from 'mobx';
import { position } from '../phone/position';
import type { Fix } from '../phone/position';
import { Stamp } from '../lib/stamp';
import type { Prix } from '../records/trip';
import { session } from '../services/session';

export type TrajetType = '' | 'PONCTUEL' | 'REGULIER';
export type TrajetNature = '' | 'ALLERSIMPLE' | 'ALLERRETOUR';

/** A time of day; 00:00 means that none was chosen. */
export interface Time {
  hour: number;
  minute: number;
}
/** An hour to choose, with its label: "07 : 45". */
export interface DateFormatObject {
  date: Stamp;
  label: string;
}

const QUARTER = 15 * 60_000;
/** In FCFA. */
const STEP = 25;

const timeOf = ({ hour, minute }: Time): Time => ({ hour, minute });
const isSame = (day: Stamp) => (other: Stamp) => other.ms === day.ms;

export class CreateTravelProvider {
  trajetNature: TrajetNature = '';
  trajetType: TrajetType = '';
  currentPosition: Fix | undefined;
  currentPage = 0;
  weekDays: Stamp[] = [];
  startHours: DateFormatObject[] = [];
  returnHours: DateFormatObject[] = [];
  startDays: Stamp[] = [];
  returnDays: Stamp[] = [];
  startHour: Time = { hour: 0, minute: 0 };
  returnHour: Time = { hour: 0, minute: 0 };
  repeatStart = false;
  repeatReturn = false;
  wantToEdit = false;
  travelPrice = 0;
  /** None until the platform has suggested a price. */
  suggestedPrice: number | undefined;
  minPrice: number | undefined;
  amberPrice: number | undefined;
  redPrice: number | undefined;
  #openings = 0;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    this.clearChoices();
    session.whenEnding(this.clear);
  }

  /** For a wizard that opens; the answer tells whether it is still the newest one, whose choices stand here. */
  init(): () => boolean {
    const opening = ++this.#openings;
    this.clearChoices();
    void this.getCurrentPosition();
    return () => opening === this.#openings;
  }
  /** After a trip was published or changed: the next wizard begins with nothing. */
  reset(): void {
    this.clear();
    this.init();
  }
  private clear(): void {
    this.repeatStart = this.repeatReturn = this.wantToEdit = false;
    this.suggestedPrice = this.minPrice = this.amberPrice = this.redPrice = 0;
    this.clearChoices();
  }
  private clearChoices(): void {
    this.trajetNature = this.trajetType = '';
    this.startDays = [];
    this.returnDays = [];
    this.weekDays = this.buildDaysList();
    this.startHours = this.getDayHours();
    this.returnHours = this.getDayHours();
    this.setStartHour(this.startHours[0]!.date);
    this.setReturnHour(this.returnHours[0]!.date);
  }

  async getCurrentPosition(): Promise<void> {
    try {
      this.takePosition(await position.current());
    } catch (error) {
      console.warn(`The position for a trip was not read. ${String(error)}`);
    }
  }
  private takePosition(found: Fix): void {
    this.currentPosition = found;
  }

  getDayHours(): DateFormatObject[] {
    const midnight = Stamp.of(2020, 1, 1);
    return Array.from({ length: 96 }, (_, index) => {
      const date = midnight.add(index * QUARTER);
      return { date, label: date.toTime().replace(':', ' : ') };
    });
  }
  /** From Monday to Sunday of this week. */
  buildDaysList(): Stamp[] {
    const today = Stamp.local().startOfDay();
    return [1, 2, 3, 4, 5, 6, 7].map(weekday => today.addDays(weekday - today.weekday));
  }

  setTrajetType(type: TrajetType): void {
    this.trajetType = type;
  }
  setTrajetNature(nature: TrajetNature): void {
    this.trajetNature = nature;
  }
  setCurrentPage(page: number): void {
    this.currentPage = page;
  }
  /** The day itself belongs to the trip: every day has the same hours. */
  setDateDeDepart(_day: Stamp): void {
    this.startHours = this.getDayHours();
  }
  setStartHour(time: Time): void {
    this.startHour = timeOf(time);
  }
  setReturnHour(time: Time): void {
    this.returnHour = timeOf(time);
  }
  updateRepeatStart(repeats: boolean): void {
    this.repeatStart = repeats;
  }
  updateRepeatReturn(repeats: boolean): void {
    this.repeatReturn = repeats;
  }

  addStartDays(day: Stamp): void {
    if (!this.startDays.some(isSame(day))) this.startDays = this.sortDate([...this.startDays, day]);
  }
  removeStartDays(day: Stamp): void {
    this.startDays = this.startDays.filter(other => !isSame(day)(other));
  }
  addReturnDays(day: Stamp): void {
    if (!this.returnDays.some(isSame(day))) this.returnDays = this.sortDate([...this.returnDays, day]);
  }
  removeReturnDays(day: Stamp): void {
    this.returnDays = this.returnDays.filter(other => !isSame(day)(other));
  }
  private sortDate(days: Stamp[]): Stamp[] {
    return days.toSorted((a, b) => a.ms - b.ms);
  }

  setTravelPriceObject({ prix, prixMin, prixJaune, prixRouge }: Prix): void {
    const amounts = [prix, prixMin, prixJaune, prixRouge];
    if (amounts.includes(undefined)) throw new Error('A price without one of its four amounts');
    [this.suggestedPrice, this.minPrice, this.amberPrice, this.redPrice] = amounts;
  }
  /** Whether the driver may ask for this price. */
  allows(price: number): boolean {
    return price >= (this.minPrice ?? 0) && price <= (this.redPrice ?? 0);
  }
  /** The driver wants to change the price, and begins with the suggested one unless another stands. */
  updateWantToEdit(wantsTo: boolean, from = this.suggestedPrice ?? 0): void {
    this.wantToEdit = wantsTo;
    if (wantsTo) this.travelPrice = from;
  }
  incrementTravelPrice(): void {
    if (this.travelPrice + STEP <= (this.redPrice ?? 0)) this.travelPrice += STEP;
  }
  decrementTravelPrice(): void {
    if (this.travelPrice - STEP >= (this.minPrice ?? 0)) this.travelPrice -= STEP;
  }
}

export const createTravelProvider = new CreateTravelProvider();
