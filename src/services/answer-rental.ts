// The owner's answer to a client who wants to rent a vehicle: one, whatever screen, phone and line it takes.
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';

export interface RentalAnswer {
  idReservation: number;
  idClient: number | null;
  /** 1 accepts, 0 refuses. */
  action: 0 | 1;
  /** The owner's price for a day, out of town. */
  prix?: number;
}

/** What the platform has of an answer: nothing yet, this one, or another one. */
async function find({ idReservation, action, prix }: RentalAnswer): Promise<'none' | 'this' | 'other'> {
  const vehicles = await repository.getListDemandeLocation();
  const booking = vehicles.flatMap(({ reservations = [] }) => reservations).find(({ id }) => id === idReservation);
  const state = booking?.etat?.toLowerCase() ?? 'attente';
  if (state === 'attente') return 'none';
  const isSame =
    (state === 'acceptee') === (action === 1) && (prix ?? booking?.fraisReservation) === booking?.fraisReservation;
  return isSame ? 'this' : 'other';
}

function send({ prix, action, ...request }: RentalAnswer): Promise<void> {
  if (prix === undefined) return repository.answerCarSharingRequest({ ...request, action });
  return repository.answerCarSharingRequestOut({ ...request, action: 1, prix });
}

/**
 * True once the platform has this answer, false when it had another one before: that one counts. The platform is asked first,
 * since the reply to an earlier answer may have been lost, also before a new start of the app.
 */
export async function answerRental(answer: RentalAnswer): Promise<boolean> {
  const before = await find(answer);
  if (before !== 'none') return before === 'this';
  try {
    await send(answer);
    return true;
  } catch (error) {
    const isLost = error instanceof HttpFailure && error.isLost;
    const after = isLost ? await find(answer).catch(() => 'none') : 'none';
    if (after === 'none') throw error;
    return after === 'this';
  }
}
