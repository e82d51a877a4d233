// The records of vehicle rental.
import { User } from './account';
import { Lieu as Place } from './trip';
import {
  any,
  anyList,
  each,
  flag,
  list,
  mapped,
  nested,
  now,
  object,
  real,
  record,
  required,
  stamp,
  text,
  textOrNumber,
  texts,
  whole,
} from './codec';
import type { Of } from './codec';

/** Where a vehicle for rent stands; no relation of the trips' Lieu. */
export const Lieu = record(
  'Lieu',
  {
    nom: text(),
    latitude: real(),
    longitude: real(),
  },
  { strict: true },
);
export type Lieu = Of<typeof Lieu>;

/** A booking of a vehicle. */
export const LocationReservation = record('LocationReservation', {
  id: whole(),
  idVehicule: whole(),
  idLocationReservation: whole(),
  fraisReservation: whole(),
  dateDepart: stamp(now),
  dateRetour: stamp(now),
  kmRetour: any(),
  messageLaisser: text(),
  estManuel: flag(),
  statut: text(),
  dateReservation: stamp(now),
  virementRecu: flag(),
  dateVirement: any(),
  modePaiement: any(),
  dateAnnulation: any(),
  motifAnnulation: any(),
  descriptionAnnulation: any(),
  etatRemboursement: any(),
  indemniser: any(),
  isVisible: flag(),
  avisdonne: any(),
  estPayer: flag(),
  idClient: whole(),
  idCode: whole(),
  horsPerimetre: flag(),
  nombreJours: whole(),
  client: nested(User),
  etat: text(),
});
export type LocationReservation = Of<typeof LocationReservation>;

/** What both records of a vehicle for rent say of it. */
const described = {
  id: whole(),
  types: textOrNumber(),
  marque: textOrNumber(),
  model: textOrNumber(),
  motorisation: textOrNumber(),
  climatisation: flag(),
  boite: textOrNumber(),
  kmAuCompteur: whole(),
  kmAvantVidange: whole(),
  anneeMiseEnCirculation: textOrNumber(),
  nombreSieges: whole(),
  couleur: textOrNumber(),
  immatriculation: textOrNumber(),
  prixJournalier: whole(),
  prixJournalierHorsVille: whole(),
  prixPublieJournalier: whole(),
  prixPublieJournalierHorsVille: whole(),
  compagnieAssurance: textOrNumber(),
  numeroAssurance: textOrNumber(),
  statut: textOrNumber(),
};
/** A vehicle as its owner offers it. */
export const LocationAuto = record('LocationAuto', {
  ...described,
  lieu: nested(Lieu),
  observations: any(),
  user: whole(),
  agence: whole(),
  chauffeur: whole(),
  dateCreation: stamp(),
  isVisible: flag(),
  archive: flag(),
  stateUser: whole(),
  autoMoto: whole(),
  conducteur: nested(User),
  vehiculePicture: mapped(anyList([]), items => items.map(String)),
});
export type LocationAuto = Of<typeof LocationAuto>;

/** The requests for one of the owner's vehicles. */
export const DemandeLocation = record('DemandeLocation', {
  vehicule: nested(LocationAuto),
  reservations: list(LocationReservation),
});
export type DemandeLocation = Of<typeof DemandeLocation>;

/** Where a booking stands, whatever else it holds, and whatever its vehicle. */
export const Booking = record('Booking', { id: whole(), etat: text(), fraisReservation: whole() });
export type Booking = Of<typeof Booking>;
export const Bookings = record('Bookings', { reservations: each(Booking) });

/** A vehicle for rent with its bookings. */
export const Vehicule = record('Vehicule', {
  ...described,
  lieu: nested(Place),
  prixTotal: any(),
  prixTotalHorsVille: any(),
  observations: textOrNumber(),
  user: any(),
  agence: any(),
  chauffeur: any(),
  dateCreation: stamp(now),
  reservation: nested(LocationReservation),
  reservationAttente: list(LocationReservation, []),
  isVisible: flag(),
  vehiculePicture: texts([]),
});
export type Vehicule = Of<typeof Vehicule>;

/** A booking as the owner finds it on one of its days; its cost is that of all of them. */
export const OwnerReservation = record('OwnerReservation', {
  id: whole(),
  idClient: whole(),
  estPayer: flag(false),
  fraisReservation: whole(0),
  statut: text(''),
  dateDepart: required(stamp()),
  dateRetour: required(stamp()),
  vehicule: required(nested(Vehicule)),
});
export type OwnerReservation = Of<typeof OwnerReservation>;

export const OneVehiculeResponse = record('OneVehiculeResponse', {
  vehicule: nested(Vehicule),
});
export type OneVehiculeResponse = Of<typeof OneVehiculeResponse>;

/** The invoice of a rental. */
export const FactureLocation = record('FactureLocation', {
  id: whole(),
  idVehicule: object(),
  fraisReservation: whole(),
  dateReservation: stamp(),
  dateDepart: stamp(),
  dateRetour: stamp(),
  horsPerimetre: flag(),
  statut: text(),
  ville: text(),
  estPayer: flag(),
  idClient: whole(),
  nombreJours: whole(),
});
export type FactureLocation = Of<typeof FactureLocation>;
