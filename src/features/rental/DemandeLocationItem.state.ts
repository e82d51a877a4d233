// The owner answers the bookings of a vehicle; out of town they name a price first.
import { makeAutoObservable, observableRef } from 'mobx';
import { AmountEntry } from '../../flow/amount-entry';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { answerRequest } from '../../tasks/rental-answer';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { keepPlaces } from '../../lib/keep-places';
import { t } from '../../lib/translation';
import type { LocationAuto, LocationReservation } from '../../records/rental';

export class _DemandeLocationItemState {
  /** The booking out of town whose price the owner is naming. */
  priced: LocationReservation | undefined;
  price = new AmountEntry({ presets: [] });
  /** The list is read anew after each answer, just when the owner gives the next one. */
  readonly inPlace = keepPlaces<LocationReservation>();
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, { priced: observableRef, price: observableRef, inPlace: false }, { autoBind: true });
  }

  openPhoto({ id = 0 }: LocationAuto): void {
    void nav.push('ImageLocationDisplayer', { vehicle: id, isValidated: true });
  }

  accept(booking: LocationReservation): void {
    if (!booking.horsPerimetre) {
      void this.answer(booking, 1);
      return;
    }
    this.priced = booking;
    this.price = new AmountEntry({ presets: [] });
    this.price.entry.type(String(booking.fraisReservation ?? ''));
  }
  refuse(booking: LocationReservation): void {
    void this.answer(booking, 0);
  }

  /** The price stays open until the platform has it: whatever fails, it need not be typed again. */
  confirmPrice(): void {
    const { francs } = this.price;
    if (!francs) void showMessage(t('Veuillez entrer un prix'), 'error');
    else if (!Number.isSafeInteger(Number(francs))) void showMessage(t('Veuillez entrer un nombre valide'), 'error');
    else if (this.priced) void this.answer(this.priced, 1, Number(francs));
  }
  closePrice(): void {
    this.priced = undefined;
  }

  private answer({ id = 0, client }: LocationReservation, action: 0 | 1, prix?: number): Promise<void> {
    const answer = { idReservation: id, idClient: client?.id ?? null, action, ...(prix !== undefined && { prix }) };
    return answerRequest(this.#page, answer, {
      accepted: 'success',
      refused: 'error',
      lost: 'error',
      taken: () => {
        if (this.priced?.id === id) this.closePrice();
        void autoMotoProvider.initDemandeLocation(false);
      },
    });
  }
}
