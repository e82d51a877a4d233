// A driver's answer to somebody who asks for seats: the first one counts, also when its reply is lost on the way.
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { researchProvider } from '../../../holders/ResearchProvider';
import type { Passager } from '../../../records/trip';
import { loadTrip } from './load-trip';

/** Whether the platform has a yes or a no already; undefined when it waits for the driver, or cannot be asked. */
async function findAnswer(trip: number, booking: number): Promise<boolean | undefined> {
  const found = await loadTrip(trip).catch(() => undefined);
  const statut = found?.passagers.find(({ id }) => id === booking)?.statut;
  return statut === 'REFUSE' ? false : statut === 'ACCEPTE' || statut === 'ACTIF' || undefined;
}

async function send(trip: number, { id = 0, idClient = 0 }: Passager, isWelcome: boolean): Promise<void> {
  const settle = (isIn: boolean) =>
    isIn ? researchProvider.updatePassagerAccepted(id) : researchProvider.updatePassagerRejected(id);
  const body = { idReservation: id, idClient };
  try {
    await (isWelcome ? repository.acceptReservation(body) : repository.rejectReservation(body));
    settle(isWelcome);
  } catch (error) {
    // Whoever has waited for long hears of it first, and can tap again.
    const isLate = error instanceof HttpFailure && error.isLate;
    const known = isLate ? undefined : await findAnswer(trip, id);
    if (known !== undefined) settle(known);
    if (known !== isWelcome) throw error;
  }
}

/** What is under way, by booking: the trip may have been opened anew meanwhile. */
const answers = new Map<number, Promise<void>>();

export function answerBooking(trip: number, booking: Passager, isWelcome: boolean): Promise<void> {
  const { id = 0 } = booking;
  const answer = answers.get(id) ?? send(trip, booking, isWelcome).finally(() => answers.delete(id));
  answers.set(id, answer);
  return answer;
}
