// The owner's answer to a client who wants to rent a vehicle: one, whatever screen, phone and line it takes.
import { observable, runInAction } from 'mobx';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import type { LocationReservation } from '../records/rental';
import { session } from './session';

export interface RentalAnswer {
  idReservation: number;
  idClient: number | null;
  /** 1 accepts, 0 refuses. */
  action: 0 | 1;
  /** The owner's price for a day, out of town. */
  prix?: number;
}

type State = 'attente' | 'acceptee' | 'refusee';

/** The answers that the platform is known to have, by booking: what was read before may still show one as waiting. */
const given = observable.map<number, State>();
const keep = (booking: number, isAccepted: boolean) =>
  runInAction(() => given.set(booking, isAccepted ? 'acceptee' : 'refusee'));
/** The answers on their way, by booking: another screen may offer it meanwhile. */
const underWay = new Map<number, Promise<unknown>>();
session.whenEnding(() => runInAction(() => given.clear()));

/** Where a booking stands. */
export function rentalState({ id = 0, etat = '' }: Partial<Pick<LocationReservation, 'id' | 'etat'>>): State {
  const state = etat.toLowerCase();
  if (state === 'attente') return given.get(id) ?? state;
  return state === 'acceptee' ? state : 'refusee';
}

/** What the platform has of an answer: nothing yet, this one, or another one. */
async function find({ idReservation, action, prix }: RentalAnswer): Promise<'none' | 'this' | 'other'> {
  const vehicles = await repository.getListDemandeLocation();
  const booking = vehicles.flatMap(({ reservations = [] }) => reservations).find(({ id }) => id === idReservation);
  const state = booking?.etat?.toLowerCase() ?? 'attente';
  if (state === 'attente') return 'none';
  keep(idReservation, state === 'acceptee');
  const isSame =
    (state === 'acceptee') === (action === 1) && (prix ?? booking?.fraisReservation) === booking?.fraisReservation;
  return isSame ? 'this' : 'other';
}

function send({ prix, action, ...request }: RentalAnswer): Promise<void> {
  if (prix === undefined) return repository.answerCarSharingRequest({ ...request, action });
  return repository.answerCarSharingRequestOut({ ...request, action: 1, prix });
}

async function answerOnce(answer: RentalAnswer): Promise<boolean> {
  const before = await find(answer);
  if (before !== 'none') return before === 'this';
  try {
    await send(answer);
    keep(answer.idReservation, answer.action === 1);
    return true;
  } catch (error) {
    const isLost = error instanceof HttpFailure && error.isLost;
    const after = isLost ? await find(answer).catch(() => 'none') : 'none';
    if (after === 'none') throw error;
    return after === 'this';
  }
}

/**
 * True once the platform has this answer, false when it had another one before: that one counts. The platform is asked first,
 * since the reply to an earlier answer may have been lost, also before a new start of the app.
 */
export function answerRental(answer: RentalAnswer): Promise<boolean> {
  const { idReservation } = answer;
  const before = underWay.get(idReservation) ?? Promise.resolve();
  const answering = before.then(
    () => answerOnce(answer),
    () => answerOnce(answer),
  );
  underWay.set(idReservation, answering);
  return answering;
}
