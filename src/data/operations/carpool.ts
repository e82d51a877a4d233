// The back-end calls around carpool trips: publishing, editing, bookings and alerts.
import { AutoMoto } from '../../records/account';
import { flag, required, whole } from '../../records/codec';
import type { JsonObject } from '../../records/codec';
import { UserDetailsObject } from '../../records/statistics';
import { Alert, Facture, MyTravels, Prix, Travel } from '../../records/trip';
import { done, get, json, known, many, members, namingConflicts, often, one, post } from '../operation';

/** Dates and times in ISO-8601; which of the optional ones are sent depends on the kind of trip. */
export interface Slot {
  typeTrajet: string;
  natureTrajet: string;
  dateHeureDepart: string;
  dateHeureDepartRetour?: string;
  periode?: string[];
  periodeRetour?: string[];
  estHebdo?: boolean;
  estAnnuel?: boolean;
}
interface BookingAnswer {
  idReservation: number;
  idClient: number;
}

export const carpool = {
  // Publishing
  checkTrajetWallet: get(
    '/user/find-trajet-wallet',
    members({ wallet: required(flag()), trajetFound: required(flag()) }),
  ),
  verificationPays: often(post('/verification/pays', json<{ latitude: number; longitude: number }>(), done)),
  /** "Done" true means that the slot is free. */
  checkIfTrajetExiste: often(post('/trajet-existe', json<Slot>(), members({ Done: required(flag()) }))),
  getCovoitureAuto: get('/trajet-autos', many(AutoMoto)),
  /** The distance in whole kilometres. */
  getPrice: often(
    post(
      '/prix?moyensTransport={moyensTransport}&distance={distance}&departLatitude={departLatitude}&departLongitude={departLongitude}',
      one(Prix),
    ),
  ),
  createTravel: post('/trajets', json<JsonObject>(), done),
  createAlertePassager: post('/alerte-passager', json<Partial<JsonObject>>(), done),

  // The driver's trips
  getTrajetsAvenir: get('/trajets/avenir', one(MyTravels)),
  getTrajetsCovoiturageByDate: get('/trajets-by-date?date={date}', one(MyTravels)),
  getTrajetById: get('/trajet?id={id}', known(Travel)),
  updateTravel: post('/trajets/update', json<JsonObject>(), done),
  annulerTrajet: namingConflicts(post('/trajets/annuler', json<{ idTrajet: number; motifAnnulation: string }>(), done)),
  seeTrajet: often(post('/trajet/vues?id={id}', members({ vues: whole() }))),
  getFacture: often(post('/get-facture', json<{ idTrajet: number; idClient: number }>(), one(Facture))),

  // Passengers and alerts
  getPersonDetailsWithPlace: get('/user/details?id={id}&idTrajet={idTrajet}', one(UserDetailsObject)),
  acceptReservation: post('/reservation/accepte', json<BookingAnswer>(), done),
  rejectReservation: post('/reservation/refuse', json<BookingAnswer>(), done),
  getAlerts: get('/alerte', many(Alert)),
  deleteAlert: get('/delete-alerte?id={id}', done),
};
