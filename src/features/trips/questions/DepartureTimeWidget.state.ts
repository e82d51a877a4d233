// When passengers are met on a trip that is made once, and for how many of them there are seats.
import { makeAutoObservable } from 'mobx';
import { orSignInAgain, saying } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import { t } from '../../../lib/translation';
import { takeDepartures } from './ahead';
import { checkSlot } from './check-slot';
import { at, isOpen } from './times';
import { askDistance, askPrice, endsOf, readDistance } from './measure';
import type { Wizard } from './Wizard';

export class _DepartureTimeWidgetState {
  seats: number;
  readonly #wizard: Wizard;

  constructor(wizard: Wizard) {
    this.#wizard = wizard;
    this.seats = wizard.trip.travel.nombrePlace ?? 1;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  addSeats(by: number): void {
    this.seats = Math.max(1, this.seats + by);
  }

  async next(): Promise<void> {
    const { answer, travel } = this.#wizard.trip;
    answer({ nombrePlace: this.seats });
    if (travel.typeTrajet === 'PONCTUEL') await this.checkTime();
    else await this.measure();
  }

  private async checkTime(): Promise<void> {
    const { trip } = this.#wizard;
    const { dateHeureDepart } = trip.travel;
    if (isOpen(dateHeureDepart)) return void showMessage(t('Veuillez choisir une heure valide'), 'error');
    const start = at(dateHeureDepart, dateHeureDepart);
    if (!takeDepartures(trip, [start])) return;
    const { dateHeureDepart: before, regulierDepartAller: days = [] } = trip.published ?? {};
    // No other trip of the driver stands in its way then.
    if (before && at(before, before).ms === start.ms) return this.#wizard.goToNext();
    // A regular trip leaves once a day: its days are told apart by their dates alone.
    if (before && days.some(day => day.sameDay(start) && !day.sameDay(before))) {
      return void showMessage(t('STOP ! Trajet déjà programmé à cette date.'), 'error');
    }
    await checkSlot(this.#wizard, { dateHeureDepart: start.toIso() });
  }

  /** A regular trip has its days already: what is missing is how long it takes. */
  private async measure(): Promise<void> {
    const { ask, trip, goToNext } = this.#wizard;
    const { travel } = trip;
    const call = async () => {
      const reply = await askDistance(travel);
      const way = reply && readDistance(reply);
      return { way, price: await askPrice(travel, (way?.metres ?? 0) / 1000) };
    };
    await ask(
      `measure ${endsOf(travel)}`,
      call,
      ({ way, price }) => {
        trip.setTravelPriceObject(price);
        if (way) trip.answer({ dateHeureArrive: travel.dateHeureDepart.add(way.ms) });
        goToNext();
      },
      orSignInAgain(saying(t('Une erreur est survenue.'))),
    );
  }
}
