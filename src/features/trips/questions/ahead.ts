// Whether a trip still lies ahead: days pass before it is written, and hours while its driver answers the questions.
import { showMessage } from '../../../flow/messages';
import type { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import type { CreateTravelProvider } from './CreateTravelProvider';
import { longDate, nowInBenin } from './times';
import type { Wizard } from './Wizard';

/** Where a trip keeps when it leaves, when it arrives, and all its days if it is a regular one. */
const THERE = ['dateHeureDepart', 'dateHeureArrive', 'regulierDepartAller'] as const;
const BACK = ['dateHeureDepartRetour', 'dateHeureArriveRetour', 'regulierDepartRetour'] as const;

function sayPassed(start: Stamp, isRegular: boolean): void {
  // The buttons are those of this week: at its end, no other hour helps.
  if (isRegular && !start.sameDay(nowInBenin())) {
    return void showMessage(t('Ces jours sont passés. Choisissez les suivants dans le calendrier.'), 'error');
  }
  const time = `${start.hour}:${start.toTime().slice(3)}`;
  const refusal = t('Vous ne pouvez pas choisir {time} le {date} car cette heure est déjà passée.', {
    time,
    date: longDate(start),
  });
  void showMessage(refusal, 'error');
}

/**
 * Writes the departures into the trip, which leaves with the first one. Where all of them are over and it does not repeat, the
 * driver hears so, and the trip stays as it was.
 */
function take(
  { travel, answer }: CreateTravelProvider,
  departures: Stamp[],
  [start, end, days]: typeof THERE | typeof BACK,
): boolean {
  const now = nowInBenin();
  const isRegular = travel.typeTrajet === 'REGULIER';
  const [first] = departures;
  const isOver = departures.every(({ ms }) => ms < now.ms);
  if (!first || (isOver && !(isRegular && travel.repeatHebdo))) {
    sayPassed(departures.at(-1) ?? now, isRegular);
    return false;
  }
  const later = first.ms - travel[start].ms;
  answer({ [start]: first, [end]: travel[end].add(later), ...(isRegular && { [days]: departures }) });
  return true;
}
export const takeDepartures = (trip: CreateTravelProvider, departures: Stamp[]): boolean =>
  take(trip, departures, THERE);
export const takeReturns = (trip: CreateTravelProvider, returns: Stamp[]): boolean => take(trip, returns, BACK);

/** Asked before a trip goes out; leads back to the hour that has passed. */
export function isAhead({ trip, goBackTo }: Wizard): boolean {
  const { typeTrajet, natureTrajet, dateHeureDepart, regulierDepartAller, regulierDepartRetour } = trip.travel;
  const isRegular = typeTrajet === 'REGULIER';
  if (!takeDepartures(trip, isRegular ? regulierDepartAller : [dateHeureDepart])) {
    goBackTo(isRegular ? 'RegularDepartureWidget' : 'DepartureTimeWidget');
    return false;
  }
  if (isRegular && natureTrajet === 'ALLERRETOUR' && !takeReturns(trip, regulierDepartRetour)) {
    goBackTo('RegularReturnWidget');
    return false;
  }
  return true;
}
