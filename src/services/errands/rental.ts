// What an owner asks of the platform about vehicles for rent, and what they answer their clients.
import { observable } from 'mobx';
import type { VehicleForm } from '../../data/operations/account';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { isObject } from '../../records/codec';
import type { Booking } from '../../records/rental';
import { session } from '../session';
import { kind } from './kind';

const nameOf = ({ autoMotoName, autoMotoModel }: VehicleForm) => ({ vehicle: `${autoMotoName} ${autoMotoModel}` });
/** However it is written. */
const plain = (plate: unknown) => String(plate).replace(/\W/g, '').toUpperCase();
type Plated = Partial<Record<'autoMotoImmatriculation', unknown>>;
export const haveSamePlate = ({ autoMotoImmatriculation: one }: Plated, { autoMotoImmatriculation: other }: Plated) =>
  plain(one) === plain(other);

/** Its answer is the vehicle, where an earlier sending has made it. */
export const newVehicle = kind<VehicleForm, AutoMoto | void>({
  name: 'rental.newVehicle',
  call: form => repository.addOtherAuto(form),
  async find(form) {
    const autos: AutoMoto[] = await repository.asWritten('getUserAllAuto');
    return autos.find(auto => haveSamePlate(auto, form)) ?? false;
  },
  thing: form => t('Nouveau véhicule {vehicle}', nameOf(form)),
});

export const vehicleChange = kind({
  name: 'rental.vehicleChange',
  mayRepeat: true,
  to: ({ autoId }) => autoId,
  call: (form: VehicleForm & { autoId: number }) => repository.updateOtherAuto(form),
  thing: form => t('Modification du véhicule {vehicle}', nameOf(form)),
});

const isForRent = async (vehicle: number, isOffered: boolean): Promise<boolean> =>
  (await repository.getUserAllAuto()).some(({ id, location }) => id === vehicle && isObject(location) === isOffered);

export const offer = kind({
  name: 'rental.offer',
  mayRepeat: true,
  to: ({ autoMoto }) => autoMoto,
  call: (form: Parameters<typeof repository.putCarInLocationOther>[0]) => repository.putCarInLocationOther(form),
  find: ({ autoMoto }) => isForRent(autoMoto, true),
  thing: () => t('Mise en location de votre véhicule'),
});

export const withdrawal = kind({
  name: 'rental.withdrawal',
  to: ({ autoId }) => autoId,
  call: (vehicle: { autoId: number }) => repository.retraitLocationAuto(vehicle),
  find: ({ autoId }) => isForRent(autoId, false),
  thing: () => t("Retrait de l'annonce"),
});

export const cancellation = kind({
  name: 'rental.cancellation',
  to: ({ idReservation }) => idReservation,
  call: ({ idReservation, motifAnnulation }: { idReservation: number; motifAnnulation: string; day: string }) =>
    repository.CancelLocation({ idReservation, motifAnnulation }),
  async find({ idReservation, day: date }) {
    const reservations = await repository.getUserLocationProprietaireByDate({ date });
    return reservations.some(({ id, statut }) => id === idReservation && statut === 'ANNULE');
  },
  thing: () => t('Annulation de la réservation'),
});

export interface Answer {
  idReservation: number;
  idClient: number | null;
  /** 1 accepts, 0 refuses. */
  action: 0 | 1;
  /** The owner's price for a day, out of town. */
  prix?: number;
  /** The notification that asks for it. */
  notification?: string;
}
type Request = Pick<Answer, 'idReservation' | 'notification'>;
type State = 'attente' | 'acceptee' | 'refusee';

/** The answers that the platform is known to have, by booking: what was read before may still show one as waiting. */
const given = observable.map<number, State>();
session.whenEnding(() => given.clear());

/** Where a booking stands. */
export function rentalState({ id = 0, etat = '' }: Partial<Pick<Booking, 'id' | 'etat'>>): State {
  const state = etat.toLowerCase();
  if (state === 'attente') return given.get(id) ?? state;
  return state === 'acceptee' ? state : 'refusee';
}

const findBooking = async (wanted: number): Promise<Booking | undefined> =>
  (await repository.getBookings()).flatMap(({ reservations }) => reservations).find(({ id }) => id === wanted);

/** The platform has an answer: no screen and no phone of the owner's offers it any more. */
function keep({ idReservation, notification }: Request, isAccepted: boolean): void {
  given.set(idReservation, isAccepted ? 'acceptee' : 'refusee');
  if (!notification) return;
  FirebaseAPI.markAsUsed(notification).catch((error: unknown) =>
    console.warn(`Other phones still show the request. ${String(error)}`),
  );
}

/** Asks the platform where a booking stands: an answer in the list of requests leaves its notification as it was. */
export async function checkRequest(request: Request): Promise<void> {
  const state = (await findBooking(request.idReservation))?.etat?.toLowerCase() ?? 'attente';
  if (state !== 'attente') keep(request, state === 'acceptee');
}

/** Its answer tells whether this one counts, or another one that the platform had before. */
export const answer = kind({
  name: 'rental.answer',
  to: ({ idReservation }) => idReservation,
  async call(answer: Answer): Promise<'this' | 'other'> {
    const { idReservation, idClient, action, prix } = answer;
    const request = { idReservation, idClient };
    if (prix === undefined) await repository.answerCarSharingRequest({ ...request, action });
    else await repository.answerCarSharingRequestOut({ ...request, action: 1, prix });
    keep(answer, action === 1);
    return 'this';
  },
  async find(answer) {
    const { idReservation, action, prix } = answer;
    const { etat = 'attente', fraisReservation } = (await findBooking(idReservation)) ?? {};
    const state = etat.toLowerCase();
    if (state === 'attente') return false;
    const isAccepted = state === 'acceptee';
    keep(answer, isAccepted);
    return isAccepted === (action === 1) && (prix ?? fraisReservation) === fraisReservation ? 'this' : 'other';
  },
  thing: () => t('Réponse à la demande de location'),
});
