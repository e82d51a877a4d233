// The reservations of the driver's vehicles by day, how the vehicles' owners are rated, and the way to each reservation.
import { observable } from 'mobx';
import { repository } from '../../data/repository';
import { HistoryByDay } from '../../flow/history-by-day';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { isObject } from '../../records/codec';
import type { OwnerReservation, Vehicule } from '../../records/rental';

/** Whose vehicle it is: an agency's, or else that of a private owner. */
export const agencyOf = ({ agence }: Vehicule) => (isObject(agence) ? agence : undefined);
const ownerOf = (vehicle: Vehicule) =>
  !agencyOf(vehicle) && typeof vehicle.user === 'number' ? vehicle.user : undefined;

export class _HistoriquesLocationState {
  readonly history: HistoryByDay<OwnerReservation[]>;
  /** By owner; they are asked for once. None while it is on its way. */
  readonly #ratings = observable.map<number, number | undefined>();

  constructor(page: Page) {
    this.history = new HistoryByDay(page, date => this.read(date), { isBounded: true, rests: true });
  }

  /** None while it is on its way, and 0 where it cannot be had. */
  ratingOf(vehicle: Vehicule): number | undefined {
    const agency = agencyOf(vehicle);
    if (agency) return Number(agency.rating ?? 0);
    const owner = ownerOf(vehicle) ?? 0;
    return this.#ratings.has(owner) ? this.#ratings.get(owner) : 0;
  }

  open(reservation: OwnerReservation): void {
    void nav.push('LocationReservationDetails', { reservation, day: this.history.date.toDay() }, 'instant');
  }

  private async read(date: string): Promise<OwnerReservation[]> {
    const reservations = await repository.getUserLocationProprietaireByDate({ date });
    for (const owner of new Set(reservations.map(({ vehicule }) => ownerOf(vehicule)))) {
      if (owner !== undefined && !this.#ratings.has(owner)) void this.rate(owner);
    }
    return reservations;
  }
  private async rate(owner: number): Promise<void> {
    this.#ratings.set(owner, undefined);
    try {
      const { rating = 0 } = await repository.getPersonDetails({ id: owner });
      this.#ratings.set(owner, rating);
    } catch (error) {
      console.warn(`A rating is not known. ${String(error)}`);
      // The next day asks again.
      this.#ratings.delete(owner);
    }
  }
}
