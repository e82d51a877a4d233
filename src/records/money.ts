// The records of money: the wallet and its lines, transfers, card payment and referrals.
import { User } from './account';
import { DemandeCourse } from './ride';
import { booking } from './trip';
import { any, anyList, each, flag, isObject, list, mapped, nested, real, record, text, whole } from './codec';
import type { Field, Json, Of, RecordType } from './codec';

/** As nested; whatever is no object counts as absent. */
const nestedIfObject = <T>(record: RecordType<T>): Field<T | undefined> => {
  const of = nested(record);
  return {
    ...of,
    kind: { ...of.kind, read: value => (isObject(value) ? record.read(value) : undefined) as NonNullable<T> },
  };
};

/** A number or its text; anything else counts as 0. */
const numberOf = (value: Json | undefined) => {
  const number = typeof value === 'string' ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : 0;
};

export const Wallet = record('Wallet', {
  id: whole(),
  solde: whole(),
});
export type Wallet = Of<typeof Wallet>;

/** The lines stay as they come: the page reads each one as a Transaction when it draws it. */
export const WalletResponse = record('WalletResponse', {
  wallet: nested(Wallet),
  transactions: anyList(),
  solde_minimum: whole(0),
});
export type WalletResponse = Of<typeof WalletResponse>;

export const LieuDepart = record(
  'LieuDepart',
  {
    nom: text(),
    latitude: real(),
    longitude: real(),
  },
  { strict: true },
);
export type LieuDepart = Of<typeof LieuDepart>;

/** The trip that a line of the wallet is about. */
export const Trajet = record(
  'Trajet',
  {
    id: whole(),
    typeTrajet: text(),
    dateHeureDepart: text(),
    lieuDepart: nested(LieuDepart),
    pointDeRencontre: nested(LieuDepart),
    pointDeDescentePrevu: nested(LieuDepart),
    dateHeureArrive: text(),
    lieuArrivee: nested(LieuDepart),
    nombrePlace: whole(),
    distance: mapped(any(), numberOf),
    prix: real(),
    prixPublie: real(),
    infosSup: text(),
    tailleBagageAutorise: text(),
    flexibilite: whole(),
    modeReservation: text(),
    passagerReserveDirectement: flag(),
    moyenTransport: text(),
    statutTrajet: text(),
    dateAnnulation: text(),
    motifAnnulation: text(),
    descriptionAnnulation: text(),
    natureTrajet: text(),
    isVisible: flag(),
    idConducteur: whole(),
  },
  { strict: true, leaveOut: ['lieuDepart', 'pointDeRencontre', 'pointDeDescentePrevu', 'lieuArrivee'] },
);
export type Trajet = Of<typeof Trajet>;

/** The booking that a line of the wallet is about. */
export const Reservation = record('Reservation', { ...booking, estPayer: any(), idCode: whole() }, { strict: true });
export type Reservation = Of<typeof Reservation>;

/** A line of the wallet. */
export const Transaction = record(
  'Transaction',
  {
    id: whole(),
    montant: real(),
    modePaiement: text(),
    statut: text(),
    dateHeure: text(),
    factureId: text(),
    idSender: whole(),
    idReceiver: whole(),
    typeTransaction: text(),
    type: text(),
    idTrajet: whole(),
    idReservation: whole(),
    reservation: nestedIfObject(Reservation),
    trajet: nestedIfObject(Trajet),
    type_operation: text(),
    sousType: text(),
    description: text(),
    sens: text(),
  },
  { strict: true, leaveOut: ['reservation', 'trajet'] },
);
export type Transaction = Of<typeof Transaction>;

/** The payment of a ride. */
export const TransactionZentaxi = record('TransactionZentaxi', {
  id: whole(),
  montant: whole(),
  idCourse: nested(DemandeCourse),
  idReceiver: whole(),
  typeVirement: text(),
  statut: text(),
  dateHeure: text(),
  isAuto: any(),
  fedapayId: any(''),
  demandebyUser: flag(false),
  billetId: whole(),
  bonus_ca: flag(false),
  idTrajet: whole(),
  idReservation: whole(),
  pourboir: flag(false),
});
export type TransactionZentaxi = Of<typeof TransactionZentaxi>;

/** A transfer to the driver. */
export const TransactionRemboursement = record(
  'TransactionRemboursement',
  {
    id: whole(),
    montant: real(),
    modePaiement: text(),
    statut: text(),
    dateVirement: text(),
    typeVirement: text(),
    categorie: text(),
  },
  { strict: true },
);
export type TransactionRemboursement = Of<typeof TransactionRemboursement>;

/** The transfers of a day. */
export const TransactionZentaxiResponse = record('TransactionZentaxiResponse', {
  transaction: each(TransactionZentaxi),
  virementsTraites: each(TransactionRemboursement),
});
export type TransactionZentaxiResponse = Of<typeof TransactionZentaxiResponse>;

/** The keys of the card payment; the app uses the public one alone. */
export const Valeur = record(
  'Valeur',
  {
    public: text(),
    secret: text(),
  },
  { strict: true },
);
export type Valeur = Of<typeof Valeur>;

export const StripeConfig = record(
  'StripeConfig',
  {
    id: whole(),
    description: text(),
    valeur: nested(Valeur),
    type: text(),
  },
  { strict: true },
);
export type StripeConfig = Of<typeof StripeConfig>;

/** What came of the driver's referral code. */
export const Parrainage = record('Parrainage', {
  code: text(''),
  actif: flag(false),
  inscrits: whole(0),
  covoiture: whole(0),
  totalGain: whole(0),
  notCovoiture: whole(0),
  notCovoitureList: list(User, []),
  course: whole(0),
  notCourse: whole(0),
  notCourseList: list(User, []),
});
export type Parrainage = Of<typeof Parrainage>;
