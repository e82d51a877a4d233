// A driver's answer to somebody who asks for seats: the first one counts, also when its reply is lost on the way.
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { researchProvider } from '../../../holders/ResearchProvider';
import type { Passager } from '../../../records/trip';
import { loadTrip } from './load-trip';

/** Whether the platform has a yes or a no already; undefined while it waits for the driver. */
async function findAnswer(trip: number, booking: number): Promise<boolean | undefined> {
  const { passagers } = await loadTrip(trip);
  const statut = passagers.find(({ id }) => id === booking)?.statut;
  return statut === 'REFUSE' ? false : statut === 'ACCEPTE' || statut === 'ACTIF' || undefined;
}

/** Bookings whose last answer may have arrived: whoever has a yes may have paid since, and must not be answered anew. */
const unsure = new Set<number>();

async function send(trip: number, { id = 0, idClient = 0 }: Passager, isWelcome: boolean): Promise<void> {
  const body = { idReservation: id, idClient };
  let failure: unknown = new Error('The platform has another answer already');
  let known = unsure.has(id) ? await findAnswer(trip, id) : undefined;
  if (known === undefined) {
    try {
      unsure.add(id);
      await (isWelcome ? repository.acceptReservation(body) : repository.rejectReservation(body));
      known = isWelcome;
    } catch (error) {
      failure = error;
      // Whoever has waited for long hears of it first, and can tap again.
      const isLate = error instanceof HttpFailure && error.isLate;
      known = isLate ? undefined : await findAnswer(trip, id).catch(() => undefined);
    }
  }
  if (known !== undefined) {
    unsure.delete(id);
    if (known) researchProvider.updatePassagerAccepted(id);
    else researchProvider.updatePassagerRejected(id);
  }
  if (known !== isWelcome) throw failure;
}

/** What is under way, by booking: the trip may have been opened anew meanwhile. */
const answers = new Map<number, Promise<void>>();

export function answerBooking(trip: number, booking: Passager, isWelcome: boolean): Promise<void> {
  const { id = 0 } = booking;
  const answer = answers.get(id) ?? send(trip, booking, isWelcome).finally(() => answers.delete(id));
  answers.set(id, answer);
  return answer;
}
