// Keeps what the driver has answered about a new trip for the rest of the day: a phone often closes web pages by itself.
import { repository } from '../../../data/repository';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import type { TrajetNature, TrajetType } from '../../../holders/CreateTravelProvider';
import { Stamp } from '../../../lib/stamp';
import type { TripAnswers } from '../../../records/trip';
import type { TripDraft } from '../questions/TripDraft';

const warn = (error: unknown) => console.warn(`The answers about a trip are not kept. ${String(error)}`);
const onClock = ({ hour, minute }: { hour: number; minute: number }) => Stamp.of(2020, 1, 1, hour, minute);

/** Roads, vehicle and price are not among them: the way through the questions brings them anew. */
export function keepAnswers({ travel, comment }: TripDraft): void {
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

export const forgetAnswers = (): void => void repository.saveTripAnswers(undefined).catch(warn);

export async function restoreAnswers(trip: TripDraft): Promise<void> {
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
