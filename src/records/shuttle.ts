// The record of airport shuttle rides.
import { User } from './account';
import { KidLieu } from './school';
import { any, flag, nested, real, record, stamp, text, whole } from './codec';
import type { Of } from './codec';

export const AeroportTravel = record('AeroportTravel', {
  id: whole(),
  lieuDepart: nested(KidLieu),
  lieuArrive: nested(KidLieu),
  distance: real(),
  nbrSieges: whole(),
  moyenTransport: text(),
  statut: text(),
  prix_conducteur: whole(),
  prix_promo: whole(),
  prix_total: whole(),
  tva: any(),
  commission: whole(),
  assurance: whole(),
  reduction: whole(),
  passager: nested(User),
  conducteur: nested(User),
  vehiculeId: any(),
  debutAttente: stamp(),
  dateHeureDepart: stamp(),
  dateHeureArrivee: stamp(),
  dateCreation: stamp(),
  dateAnnulation: stamp(),
  motifAnnulation: text(),
  penaliteAnnulation: whole(),
  recu: any(),
  pour_autrui: flag(),
  estPayer: flag(),
  indicatifTel: text(),
  tel: text(),
  dateheure_depart_choisie: stamp(),
});
export type AeroportTravel = Of<typeof AeroportTravel>;
