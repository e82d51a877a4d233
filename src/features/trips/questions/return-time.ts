// Takes over when the driver of a trip that is made once comes back: after the way there, at a time when they are free.
import { showMessage } from '../../../flow/messages';
import { t } from '../../../lib/translation';
import { checkSlot } from './check-slot';
import { isOpen, longDate } from './times';
import type { Wizard } from './Wizard';

export async function confirmReturnHour(wizard: Wizard): Promise<void> {
  const { trip, displaySnack } = wizard;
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
  await checkSlot(wizard, slot, t('STOP ! Trajet déjà programmé pour le {date}.', { date }), false);
}
