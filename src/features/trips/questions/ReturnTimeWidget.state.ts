// When the driver of a trip that is made once comes back: after the way there, at a time when they are free.
import { makeAutoObservable } from 'mobx';
import { showMessage } from '../../../flow/messages';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { checkSlot } from './check-slot';
import { at, isOpen, longDate } from './times';
import type { Wizard } from './Wizard';

export class _ReturnTimeWidgetState {
  isUnfolded = false;
  readonly #wizard: Wizard;

  constructor(wizard: Wizard) {
    this.#wizard = wizard;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** The wizard has made sure of both days. */
  get day(): Stamp {
    return this.#wizard.trip.travel.dateHeureDepartRetour ?? Stamp.local();
  }

  fold(): void {
    this.isUnfolded = !this.isUnfolded;
  }
  chooseHour(hour: Stamp): void {
    this.isUnfolded = false;
    createTravelProvider.setReturnHour(hour);
  }

  async next(): Promise<void> {
    const { trip, displaySnack } = this.#wizard;
    const { startHour, returnHour } = createTravelProvider;
    const start = at(trip.travel.dateHeureDepart ?? Stamp.local(), startHour);
    if (isOpen(startHour)) {
      return void showMessage(t('Heure de départ non valide pour le {date}', { date: longDate(start) }), 'error');
    }
    const date = longDate(this.day);
    if (isOpen(returnHour)) {
      return void showMessage(t('Veuillez choisir une heure valide pour le {date}', { date }), 'error');
    }
    const back = at(this.day, returnHour);
    trip.answer({ dateHeureDepartRetour: back, dateHeureArriveRetour: back });
    if (back.ms <= start.ms) {
      const order = 'Le trajet retour du {back} doit être après le trajet départ du {start}.';
      return displaySnack(t(order, { back: date, start: longDate(start) }));
    }
    const slot = { dateHeureDepart: start.toIso(), dateHeureDepartRetour: back.toIso() };
    await checkSlot(this.#wizard, slot, t('STOP ! Trajet déjà programmé pour le {date}.', { date }));
  }
}
