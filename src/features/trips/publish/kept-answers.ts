// Keeps what the driver has answered about a new trip for the rest of the day: a phone often closes web pages by itself.
import { repository } from '../../../data/repository';
import { isSending } from '../../../flow/errand';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import type { TrajetNature, TrajetType } from '../../../holders/CreateTravelProvider';
import { Stamp } from '../../../lib/stamp';
import type { TripAnswers } from '../../../records/trip';
import { publication } from '../../../services/errands/trips';
import type { TripDraft } from '../questions/TripDraft';

const warn = (error: unknown) => console.warn(`The answers about a trip are not kept. ${String(error)}`);
const onClock = ({ hour, minute }: { hour: number; minute: number }) => Stamp.of(2020, 1, 1, hour, minute);

/** Whose answers the phone has. */
let owner: TripDraft | undefined;

/** Roads, vehicle and price are not among them: the way through the questions brings them anew. */
export function keepAnswers(trip: TripDraft): void {
  owner = trip;
  const { travel, comment } = trip;
  const { startHour, returnHour, startDays, returnDays, repeatStart, repeatReturn } = createTravelProvider;
  const answers: TripAnswers = {
    day: Stamp.local().toDay(),
    travel: {
      ...travel,
      comment: comment.text,
      coord: undefined,
      autoId: undefined,
      prixPublie: undefined,
      distance: undefined,
    },
    startHour: onClock(startHour),
    returnHour: onClock(returnHour),
    startDays,
    returnDays,
    repeatStart,
    repeatReturn,
  };
  repository.saveTripAnswers(answers).catch(warn);
}

/** Those about another trip stay. */
export function forgetAnswers(trip: TripDraft): void {
  if (owner && owner !== trip) return;
  owner = undefined;
  repository.saveTripAnswers(undefined).catch(warn);
}

export async function restoreAnswers(trip: TripDraft): Promise<void> {
  // The driver would publish it twice.
  if (isSending(publication, {})) return;
  owner = trip;
  const kept = await repository.fetchTripAnswers();
  if (kept?.day !== Stamp.local().toDay()) return;
  const { travel = {}, startHour, returnHour, startDays, returnDays } = kept;
  const given = Object.entries(travel).filter(([, value]) => value !== undefined);
  trip.take(Object.fromEntries(given));
  const provider = createTravelProvider;
  provider.setTrajetType((travel.typeTrajet ?? '') as TrajetType);
  provider.setTrajetNature((travel.natureTrajet ?? '') as TrajetNature);
  if (startHour) provider.setStartHour(startHour);
  if (returnHour) provider.setReturnHour(returnHour);
  startDays?.forEach(provider.addStartDays);
  returnDays?.forEach(provider.addReturnDays);
  provider.updateRepeatStart(kept.repeatStart ?? false);
  provider.updateRepeatReturn(kept.repeatReturn ?? false);
}
