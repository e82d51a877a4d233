// The records of shared trips: the trip, its places, driver and bookings, its price, alerts and invoice.
import { AutoMoto, Person } from './account';
import { Promo } from './ride';
import {
  any,
  each,
  flag,
  key,
  list,
  listWithGaps,
  nested,
  now,
  objects,
  partial,
  real,
  record,
  required,
  stamp,
  stamps,
  text,
  texts,
  whole,
} from './codec';
import type { Of } from './codec';

/** A place anywhere in the app; one that the app finds itself has no id yet. */
export const Lieu = partial(
  record('Lieu', {
    id: whole(0),
    nom: text(),
    nameDepartVtc: text(),
    latitude: real(),
    longitude: real(),
    placeId: text(),
  }),
);
export type Lieu = Of<typeof Lieu>;

export const Escale = record('Escale', {
  villeDepart: nested(Lieu),
  villeArriver: nested(Lieu),
  heureDepart: stamp(now),
  heureArrive: stamp(now),
  prix: whole(),
  parent: whole(0),
  inter: flag(true),
});
export type Escale = Of<typeof Escale>;

/** A trip's driver; the public profile is opened with one that holds only a few fields. */
export const Conducteur = partial(
  record(
    'Conducteur',
    {
      id: whole(),
      username: text(),
      active: flag(),
      userType: text(),
      emailVerified: flag(),
      telephoneVerified: flag(),
      cniVerified: flag(),
      permisVerified: flag(),
      pictureVerified: flag(),
      autoMotoVerified: flag(),
      userValidated: flag(),
      // An average.
      rating: real(),
      userAvatarExt: text(),
      userAvatarCode: text(),
      userCniExt: text(),
      uid: text(),
      profile: text(),
      personne: nested(Person),
      vehicule: nested(AutoMoto),
      typePref: text(),
    },
    { strict: true, leaveOut: ['personne', 'vehicule'] },
  ),
);
export type Conducteur = Of<typeof Conducteur>;

/** What every booking holds; most of it is only carried. */
export const booking = {
  id: whole(),
  nbrPlaceReserve: whole(),
  fraisVoyage: real(),
  fraisSocial: real(),
  idActionsociale: any(),
  statut: text(),
  dateReservation: text(),
  virementRecu: any(),
  dateVirement: any(),
  modePaiement: any(),
  dateAnnulation: any(),
  motifAnnulation: any(),
  descriptionAnnulation: any(),
  etatRemboursement: any(),
  indemniser: any(),
  isVisible: any(),
  demarragePassager: any(),
  amarrage: any(),
  avisdonne: any(),
  avisDonneConducteur: any(),
  estPayer: flag(false),
  idTrajet: whole(),
  idClient: whole(),
};

export const Passager = record('Passager', booking, { strict: true });
export type Passager = Of<typeof Passager>;

/** A shared trip. */
export const Travel = record('Travel', {
  id: whole(),
  typeTrajet: text(),
  natureTrajet: text(),
  lieuDepart: nested(Lieu),
  lieuDeRencontreDepart: key('pointDeRencontre', nested(Lieu)),
  lieuArrivee: nested(Lieu),
  moyenTransport: text(),
  lieuDeRencontreArrivee: key('pointDeDescentePrevu', nested(Lieu)),
  escales: list(Escale, []),
  listeEscales: listWithGaps(Lieu),
  escalesRetour: list(Escale, []),
  dateHeureDepart: stamp(now),
  dateHeureDepartRetour: stamp(now),
  dateHeureArrive: stamp(now),
  dateHeureArriveRetour: stamp(now),
  lieuDepartRetour: nested(Lieu),
  lieuArriveeRetour: nested(Lieu),
  pointDeRencontreRetour: nested(Lieu),
  pointDeDescentePrevuRetour: nested(Lieu),
  nombrePlace: whole(),
  modeReservation: text(),
  tailleBagage: key('tailleBagageAutorise', text()),
  flexibilite: whole(),
  comment: key('infosSup', text()),
  regulierDepartAller: key('periode', stamps([])),
  regulierDepartRetour: key('periodeRetour', stamps([])),
  regulierArriveeAller: key('periodeArrivee', stamps([])),
  regulierArriveeRetour: key('periodeArriveeRetour', stamps([])),
  repeatHebdo: key('estHebdo', flag()),
  repeatAnnuel: key('estAnnuel', flag()),
  prix: whole(),
  prixPublie: whole(),
  passagers: list(Passager, []),
  statutTrajet: text(),
  dateAnnulation: stamp(now),
  motifAnnulation: text(),
  descriptionAnnulation: text(),
  passagerReserveDirectement: flag(),
  idConducteur: whole(),
  conducteur: nested(Conducteur),
  distance: real(),
  vues: whole(0),
  promo: nested(Promo),
  prixpromo: whole(),
  commission: whole(),
  tva: whole(),
  arrondi: real(),
  isVip: flag(false),
  idEvent: whole(0),
  coord: objects([]),
  detour: flag(false),
  womenOnly: flag(false),
  parentDepartLieu: text(),
  parentArriveLieu: text(),
  parentDateDepart: stamp(now),
  parentDateArrive: stamp(now),
  score: whole(0),
  autoId: whole(0),
});
export type Travel = Of<typeof Travel>;

/** A trip that the driver begins to put together: no list is missing, and nothing else is chosen yet. */
export const newTravel = (): Partial<Travel> => ({
  escales: [],
  listeEscales: [],
  escalesRetour: [],
  passagers: [],
  regulierDepartRetour: [],
  regulierArriveeAller: [],
  regulierArriveeRetour: [],
});

/** The changes to a published trip, as they are sent. */
export const TravelUpdateRequest = partial(
  record('TravelUpdateRequest', {
    idTrajet: whole(),
    typeTrajet: text(),
    natureTrajet: text(),
    lieuDepart: nested(Lieu),
    lieuDeRencontreDepart: key('pointDeRencontre', nested(Lieu)),
    lieuArrivee: nested(Lieu),
    moyenTransport: text(),
    lieuDeRencontreArrivee: key('pointDeDescentePrevu', nested(Lieu)),
    escales: list(Escale),
    escalesRetour: list(Escale),
    listeEscales: listWithGaps(Lieu),
    dateHeureDepart: stamp(),
    dateHeureDepartRetour: stamp(),
    dateHeureArrive: stamp(),
    dateHeureArriveRetour: stamp(),
    lieuDepartRetour: nested(Lieu),
    lieuArriveeRetour: nested(Lieu),
    pointDeRencontreRetour: nested(Lieu),
    pointDeDescentePrevuRetour: nested(Lieu),
    nombrePlace: whole(),
    modeReservation: text(),
    tailleBagage: key('tailleBagageAutorise', text()),
    flexibilite: whole(),
    comment: key('infosSup', text()),
    regulierDepartAller: key('periode', stamps()),
    regulierDepartRetour: key('periodeRetour', stamps()),
    regulierArriveeAller: key('periodeArrivee', stamps()),
    regulierArriveeRetour: key('periodeArriveeRetour', stamps()),
    repeatHebdo: key('estHebdo', flag()),
    repeatAnnuel: key('estAnnuel', flag()),
    prix: whole(),
    prixPublie: whole(),
    passagers: list(Passager),
    statutTrajet: text(),
    dateAnnulation: stamp(),
    motifAnnulation: text(),
    descriptionAnnulation: text(),
    passagerReserveDirectement: flag(),
    idConducteur: whole(),
    conducteur: nested(Conducteur),
    distance: real(),
    promo: nested(Promo),
    prixpromo: whole(),
    commission: whole(),
    tva: whole(),
    arrondi: real(),
    isVip: flag(),
    coord: objects(),
    detour: flag(),
    womenOnly: flag(),
    autoId: whole(),
  }),
);
export type TravelUpdateRequest = Of<typeof TravelUpdateRequest>;

/** The price suggested for a trip, and its bounds. */
export const Prix = record('Prix', {
  prix: required(whole()),
  prixMin: required(whole()),
  prixJaune: required(whole()),
  prixRouge: required(whole()),
  typeTrajetAssurance: text(),
});
export type Prix = Of<typeof Prix>;

/** The trips of a day or those to come. */
export const MyTravels = record('MyTravels', {
  trajetConducteur: required(each(Travel)),
  trajetPassager: required(each(Travel)),
});
export type MyTravels = Of<typeof MyTravels>;

/** A passenger's wish to hear of trips on a way. */
export const Alert = record('Alert', {
  id: whole(),
  lieuDepart: nested(Lieu),
  lieuArrivee: nested(Lieu),
  dateHeureDepart: stamp(now),
  sieges: whole(1),
  alerteur: whole(),
  heureSouhaite: text(),
  etat: text(),
});
export type Alert = Of<typeof Alert>;

/** The invoice of a booking. */
export const Facture = record('Facture', {
  id: whole(),
  nbrPlaceReserve: whole(),
  fraisVoyage: whole(),
  fraisSocial: whole(),
  statut: text(),
  dateReservation: stamp(),
  virementRecu: flag(),
  dateVirement: stamp(),
  modePaiement: text(),
  estPayer: flag(),
  montantAssurance: whole(),
  idTrajet: whole(),
  idClient: whole(),
  prixSup: whole(0),
  siege: texts([]),
  trajet: nested(Travel),
});
export type Facture = Of<typeof Facture>;
