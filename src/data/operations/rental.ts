// The back-end calls around renting vehicles out: the fleet, the offers, the requests and the reservations.
import { RResponse } from '../../records/account';
import {
  Bookings,
  DemandeLocation,
  FactureLocation,
  OneVehiculeResponse,
  OwnerReservation,
} from '../../records/rental';
import { done, form, get, json, many, namingConflicts, often, one, post, put, within } from '../operation';
import type { VehicleForm } from './account';

export const rental = {
  // The fleet
  addOtherAuto: within(30_000, post('/auto_moto_second', json<VehicleForm>(), done)),
  updateOtherAuto: within(30_000, put('/auto_moto_second', json<VehicleForm & { autoId: number }>(), done)),
  /** The form holds the photo as "file" and the vehicle's id as "autoId". */
  addAutoPicture: post('/auto_moto_second/add_picture', form, one(RResponse)),
  putCarInLocationOther: within(
    30_000,
    post(
      '/auto_moto_second/louer-multi',
      json<{
        boite: 'AUTO' | 'MANUELLE';
        prixPublieJournalier: number;
        prixPublieJournalierHorsVille: number;
        compagnieAssurance: string;
        chauffeur: boolean;
        numeroAssurance: string;
        autoMoto: number;
      }>(),
      done,
    ),
  ),
  retraitLocationAuto: post('/auto_moto_second/retrait', json<{ autoId: number }>(), done),

  // Requests
  getListDemandeLocation: get('/location/zuri-demande', many(DemandeLocation)),
  getBookings: get('/location/zuri-demande', many(Bookings)),
  /** Action 1 accepts, 0 refuses. */
  answerCarSharingRequest: post(
    '/location/action',
    json<{ idReservation: number; idClient: number | null; action: 0 | 1 }>(),
    done,
  ),
  /** Accepts a rental outside the owner's town, at the owner's price. */
  answerCarSharingRequestOut: post(
    '/location/action-hville',
    json<{ idReservation: number; idClient: number | null; action: 1; prix: number }>(),
    done,
  ),

  // Reservations
  getUserLocationProprietaireByDate: get(
    '/location/find-reservation-proprietaire-by-date?date={date}',
    many(OwnerReservation),
  ),
  findOneVehicule: often(
    post(
      '/location/find',
      json<{ id: number; dateHeureDepart: string; dateHeureRetour: string }>(),
      one(OneVehiculeResponse),
    ),
  ),
  getFactureLocation: often(
    post('/get-facture-location', json<{ idReservation: number; idClient: number }>(), one(FactureLocation)),
  ),
  CancelLocation: namingConflicts(
    put('/location/annuler', json<{ idReservation: number; motifAnnulation: string }>(), done),
  ),
};
