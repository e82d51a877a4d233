// The records of rides on demand: the ride, its invoice, and what the driver sees around.
import { AutoMoto, DriverPosition, User } from './account';
import { flag, list, nested, now, real, record, stamp, text, whole } from './codec';
import type { Of } from './codec';

/** One point of the route traced during a street pickup. */
export const LieuVokalo = record('LieuVokalo', {
  head: real(),
  lat: real(),
  lng: real(),
});
export type LieuVokalo = Of<typeof LieuVokalo>;

export const PauseDetails = record('PauseDetails', {
  start: stamp(now),
  end: stamp(now),
  montant: whole(0),
});
export type PauseDetails = Of<typeof PauseDetails>;

/** A ride, from the offer to its end; one without a passenger is a street pickup. */
export const DemandeCourse = record('DemandeCourse', {
  id: whole(),
  passager: nested(User),
  conducteur: nested(User),
  debutAttente: stamp(),
  dateHeureDepart: text(),
  dateHeureArrivee: text(),
  lieuDepart: text(''),
  departLng: real(0),
  departLat: real(0),
  lieuArrive: text(''),
  arriveeLng: real(0),
  arriveeLat: real(0),
  nbrePlace: whole(0),
  distance: real(0),
  moyenTransport: text(''),
  statut: text(''),
  dateCreation: text(),
  dateAnnulation: text(),
  vues: whole(0),
  prixEstime: whole(0),
  prixFinal: whole(0),
  commission: real(),
  tva: real(),
  assurance: whole(),
  vehicule: nested(AutoMoto),
  prixPromo: whole(0),
  reduction: whole(0),
  prixConducteur: whole(0),
  pauseRequested: flag(false),
  pauses: list(PauseDetails, []),
  distanceIncitation: real(0),
  paiementLiquid: flag(false),
  planifier: flag(false),
  heure_depart_choisie: stamp(),
  ligne: list(LieuVokalo, []),
  tel: text(),
  indicatifTel: text(),
  pour_autrui: flag(false),
  prix_attente: whole(0),
  position: nested(DriverPosition),
  temps_pauses: whole(0),
  cout_pause: whole(0),
  duree_course: whole(0),
  duree_attente: whole(0),
  typeCourse: text('NORMAL'),
  montant_peages: whole(0),
  relancerLe: text(),
});
export type DemandeCourse = Of<typeof DemandeCourse>;

/** How often the driver may still cancel. */
export const AnnulationPenalite = record('AnnulationPenalite', {
  penalite_appliquee: flag(false),
  annulations_restantes: whole(0),
});
export type AnnulationPenalite = Of<typeof AnnulationPenalite>;

/** The empty drive to the pickup point. */
export const Hlp = record('Hlp', {
  distance: real(0),
  cout: whole(0),
});
export type Hlp = Of<typeof Hlp>;

/** The waiting at the pickup point. */
export const Attente = record('Attente', {
  duree: whole(0),
  cout: whole(0),
});
export type Attente = Of<typeof Attente>;

/** All pauses together. */
export const Pauses = record('Pauses', {
  duree: whole(0),
  cout: whole(0),
});
export type Pauses = Of<typeof Pauses>;

export const LieuFact = record('LieuFact', {
  id: whole(0),
  nom: text(),
  lat: real(),
  lng: real(),
});
export type LieuFact = Of<typeof LieuFact>;

/** The invoice of a finished ride. */
export const FactureVtc = record('FactureVtc', {
  type: text(),
  distance_parcourue: real(0),
  duree_course: whole(0),
  hlp: nested(Hlp),
  attente: nested(Attente),
  pauses: nested(Pauses),
  assurance: whole(),
  cout_sur_distance: whole(0),
  cout_total: whole(0),
  commission_conducteur: whole(0),
  commission_client: whole(0),
  cout_conducteur: whole(0),
  pourcentageConducteur: whole(0),
  pourcentageClient: whole(0),
  cout_reduit: whole(),
  paiement_wallet: flag(false),
  lieu_depart: nested(LieuFact),
  lieu_arrive: nested(LieuFact),
  passager: nested(User),
  conducteur: nested(User),
  cout_sur_temps: whole(0),
  montant_du: whole(0),
  montant_peages: whole(0),
  nbr_peages: whole(0),
  montant_parrain: whole(0),
  pourcentage_parrain: whole(0),
});
export type FactureVtc = Of<typeof FactureVtc>;

/** A radar or an alert on the road, reported by a driver. */
export const RadarModel = record(
  'RadarModel',
  {
    id: whole(),
    type: text(),
    latitude: real(),
    longitude: real(),
    nom: text(),
    isConfirmed: flag(),
    note: text(),
    reportedBy: whole(),
    distance: real(),
  },
  { strict: true },
);
export type RadarModel = Of<typeof RadarModel>;

/** A place where rides are asked for. */
export const LieuZone = record('LieuZone', {
  id: whole(0),
  lieuDepart: text(),
  departLat: real(),
  departLng: real(),
});
export type LieuZone = Of<typeof LieuZone>;

/** A promotion on a shared trip; the app only carries it. */
export const Promo = record(
  'Promo',
  {
    id: whole(),
    code: text(),
    reduction: whole(),
    dateCreation: text(),
    dateLimite: text(),
    birthday: flag(),
    actif: flag(),
    idAdmin: whole(),
    moyensTransport: text(),
    typesDistance: text(),
    experience: text(),
    activated: flag(),
  },
  { strict: true },
);
export type Promo = Of<typeof Promo>;
