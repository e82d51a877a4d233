// The records of school transport.
import { DriverPosition, User } from './account';
import { flag, list, nested, real, record, stamp, text, whole } from './codec';
import type { Of } from './codec';

/** A place of school transport or of the airport shuttle. */
export const KidLieu = record(
  'KidLieu',
  {
    id: whole(),
    nom: text(),
    lat: real(),
    lng: real(),
  },
  { strict: true },
);
export type KidLieu = Of<typeof KidLieu>;

/** How far a child's way has come. */
export const EnfantEtapes = record(
  'EnfantEtapes',
  {
    id: whole(),
    lastname: text(),
    firstname: text(),
    depart: nested(KidLieu),
    arrivee: nested(KidLieu),
    startAt: stamp(),
    attenteAt: stamp(),
    endAt: stamp(),
    photo: text(),
    parent: whole(),
  },
  { strict: true },
);
export type EnfantEtapes = Of<typeof EnfantEtapes>;

export const KidTarification = record('KidTarification', {
  id: whole(),
  distance: real(0),
  tva: real(0),
  prix_total: whole(),
  commission: whole(),
  commission_second: whole(),
  prix_conducteur: whole(),
  assurance: whole(),
});
export type KidTarification = Of<typeof KidTarification>;

/** A child. */
export const KidData = record('KidData', {
  id: whole(),
  lastname: text(),
  firstname: text(),
  sexe: text(),
  birthday: text(),
  allergieInfo: text(),
  besoinsSpeciaux: text(),
  home: text(),
  homeLat: real(0),
  homeLng: real(0),
  schoolAdresse: text(),
  school: text(),
  schoolLat: real(0),
  schoolLng: real(0),
  addAt: stamp(),
  codeProfil: text(),
  profil_link: text(),
  tarification: nested(KidTarification),
});
export type KidData = Of<typeof KidData>;

/** One child's way within a booking. */
export const KidTravelOne = record('KidTravelOne', {
  id: whole(),
  lieu_depart: nested(KidLieu),
  lieu_arrive: nested(KidLieu),
  date_depart: stamp(),
  heure_depart: text(),
  heure_arrivee: text(),
  distance: real(),
  assurance: whole(),
  prix_conducteur: real(),
  commission: real(),
  commission_second: real(),
  tva: real(),
  prix_total: real(),
  estPayer: flag(),
  reservation: whole(),
  enfant: nested(KidData),
});
export type KidTravelOne = Of<typeof KidTravelOne>;

/** A parent's booking for one or more children. */
export const KidTravel = record('KidTravel', {
  id: whole(),
  type: text(),
  nature: text(),
  frequence: text(),
  type_vehicule: text(),
  estPayer: flag(),
  statut: text(),
  date_reservation: stamp(),
  mode_paiement: text(),
  conducteur: nested(User),
  trajet_partage: flag(false),
  date_depart: stamp(),
  heure_depart: text(),
  parent: nested(User),
  prix_total: real(),
  prix_conducteur: real(),
  position: nested(DriverPosition),
  enfants: list(KidTravelOne),
  enfant_etapes: list(EnfantEtapes),
});
export type KidTravel = Of<typeof KidTravel>;

/** The driver's school trip of a day. */
export const DriverTravel = record('DriverTravel', {
  id: whole(),
  statut: text(),
  date_depart: stamp(),
  conducteur: nested(User),
  reservation: list(KidTravel),
  heure_depart: text(),
  date_heure_depart: stamp(),
  date_heure_arrivee: stamp(),
  date_heure_annulation: stamp(),
  enfant_etapes: list(EnfantEtapes),
  prix_total_conducteur: whole(),
});
export type DriverTravel = Of<typeof DriverTravel>;
