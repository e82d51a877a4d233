// When the driver of a trip that is made once comes back: after the way there, at a time when they are free.
import { makeAutoObservable } from 'mobx';
import { showMessage } from '../../../flow/messages';
import type { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { checkSlot } from './check-slot';
import { isOpen, longDate } from './times';
import type { Wizard } from './Wizard';

export class _ReturnTimeWidgetState {
  isUnfolded = false;
  readonly #wizard: Wizard;

  constructor(wizard: Wizard) {
    this.#wizard = wizard;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  fold(): void {
    this.isUnfolded = !this.isUnfolded;
  }
  chooseHour(hour: Stamp): void {
    this.isUnfolded = false;
    this.#wizard.trip.setReturnHour(hour);
  }

  async next(): Promise<void> {
    const { trip, displaySnack } = this.#wizard;
    const { dateHeureDepart: start, dateHeureDepartRetour: back } = trip.travel;
    const date = longDate(back);
    if (isOpen(back)) {
      return void showMessage(t('Veuillez choisir une heure valide pour le {date}', { date }), 'error');
    }
    if (back.ms <= start.ms) {
      const order = 'Le trajet retour du {back} doit être après le trajet départ du {start}.';
      return displaySnack(t(order, { back: date, start: longDate(start) }));
    }
    const slot = { dateHeureDepart: start.toIso(), dateHeureDepartRetour: back.toIso() };
    await checkSlot(this.#wizard, slot, t('STOP ! Trajet déjà programmé pour le {date}.', { date }));
  }
}
