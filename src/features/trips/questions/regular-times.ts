// Takes over the days and the hour of a regular trip, once the driver is free at all of these times.
import { showMessage } from '../../../flow/messages';
import { t } from '../../../lib/translation';
import type { Travel } from '../../../records/trip';
import { takeDepartures, takeReturns } from './ahead';
import { checkSlot } from './check-slot';
import { at, isOpen } from './times';
import type { Wizard } from './Wizard';

const repetition = ({ repeatHebdo, repeatAnnuel }: Partial<Travel>) => ({
  estHebdo: repeatHebdo ?? false,
  estAnnuel: repeatAnnuel ?? false,
});

export async function confirmDeparture(wizard: Wizard): Promise<void> {
  const { trip } = wizard;
  const { regulierDepartAller: days, dateHeureDepart: hour } = trip.travel;
  if (!days.length) {
    return void showMessage(t('Veuillez sélectionner au moins une date pour continuer.'), 'error');
  }
  if (isOpen(hour)) return void showMessage(t('Veuillez choisir une heure valide'), 'error');
  const departures = days.map(day => at(day, hour));
  if (!takeDepartures(trip, departures)) return;
  const { dateHeureDepart, regulierDepartAller } = trip.travel;
  await checkSlot(wizard, {
    dateHeureDepart: dateHeureDepart.toIso(),
    periode: regulierDepartAller.map(date => date.toIso()),
    ...repetition(trip.travel),
  });
}

export async function confirmReturn(wizard: Wizard): Promise<void> {
  const { trip, displaySnack } = wizard;
  const { regulierDepartRetour: days, dateHeureDepartRetour: hour, regulierDepartAller: departures } = trip.travel;
  if (!days.length) {
    return void showMessage(t('Veuillez sélectionner au moins une date de retour pour continuer.'), 'error');
  }
  if (isOpen(hour)) {
    return void showMessage(t('Veuillez sélectionner une heure de retour pour continuer.'), 'error');
  }
  const returns = days.map(day => at(day, hour));
  if (returns.some(back => departures.some(start => start.ms === back.ms))) {
    const clash = 'Une des valeurs choisies correspond à une date et heure définies pour le trajet aller.';
    return displaySnack(t(clash));
  }
  if (!takeReturns(trip, returns)) return;
  const { dateHeureDepart, dateHeureDepartRetour, regulierDepartRetour } = trip.travel;
  await checkSlot(wizard, {
    dateHeureDepart: dateHeureDepart.toIso(),
    dateHeureDepartRetour: dateHeureDepartRetour.toIso(),
    periode: departures.map(date => date.toIso()),
    periodeRetour: regulierDepartRetour.map(date => date.toIso()),
    ...repetition(trip.travel),
  });
}
