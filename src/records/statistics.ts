// Records of the driver's figures, objectives, rewards, reviews and public profile.
import { Person, Preferences } from './account';
import { any, flag, list, nested, record, stamp, text, whole } from './codec';
import type { Of } from './codec';

/** One level of the daily objective. */
export const Objectif = record('Objectif', {
  niveauObjectif: whole(0),
  coursesMinimales: whole(0),
  montantBonus: whole(0),
  chiffreAffaireMinimum: whole(0),
});
export type Objectif = Of<typeof Objectif>;

/** The driver's figures of today. */
export const StatisticsDay = record(
  'StatisticsDay',
  {
    nbreTotal: whole(),
    chiffreAffaire: whole(),
    prime: whole(),
    objectif: nested(Objectif),
    point_total: whole(),
    course_annulee: whole(),
    course_ignoree: whole(),
    course_terminee: whole(),
    total_etoile_recu: whole(),
    etoile_moyenne: any(),
    maximum_etoile: any(),
    statusVokalo: flag(true),
  },
  { leaveOut: ['objectif'] },
);
export type StatisticsDay = Of<typeof StatisticsDay>;

export const ObjectifResponse = record('ObjectifResponse', {
  type: text(''),
  objectifs: list(Objectif, []),
});
export type ObjectifResponse = Of<typeof ObjectifResponse>;

export const StatistiqueMonthVtc = record('StatistiqueMonthVtc', {
  mois: whole(0),
  nbreTotal: whole(0),
  chiffreAffaire: whole(0),
});
export type StatistiqueMonthVtc = Of<typeof StatistiqueMonthVtc>;

/** A reward to be had for points. */
export const LotGamification = record(
  'LotGamification',
  {
    id: whole(),
    libelle: text(),
    seuil_points: whole(),
    codeImage: text(),
    image: text(),
  },
  { strict: true },
);
export type LotGamification = Of<typeof LotGamification>;

/** Points exchanged for a reward. */
export const HistoriqueLotGamification = record('HistoriqueLotGamification', {
  id: whole(),
  dateEchange: stamp(),
  statutRecuperation: text(),
  pointsUtilises: any(),
  lot: nested(LotGamification),
});
export type HistoriqueLotGamification = Of<typeof HistoriqueLotGamification>;

/** The public profile of a user; what is not said there stays open, so no flag has a default. */
export const UserDetailsObject = record('UserDetailsObject', {
  id: whole(),
  username: text(),
  active: flag(),
  userType: text(),
  emailVerified: flag(),
  telephoneVerified: flag(),
  cniVerified: flag(),
  permisVerified: flag(),
  pictureVerified: flag(),
  userValidated: flag(),
  rating: whole(),
  nombreVote: whole(),
  userAvatarExt: text(),
  userCniExt: text(),
  uid: text(),
  dateCreation: text(),
  niveau: text(),
  profile: text(),
  personne: nested(Person),
  nombreTrajet: whole(),
  preferences: nested(Preferences),
  nbrPlaceReserve: whole(0),
});
export type UserDetailsObject = Of<typeof UserDetailsObject>;

/** What one user wrote about another after a trip. */
export const Avis = record('Avis', {
  id: whole(),
  avis: text(),
  rating: whole(),
  visible: flag(),
  idSender: whole(),
  idReceiver: whole(),
  idTrajet: whole(),
  dateAvis: text(),
  personne: nested(Person),
  sender: nested(UserDetailsObject),
  receiver: nested(UserDetailsObject),
});
export type Avis = Of<typeof Avis>;

/** An insurance offer. */
export const Assurance = record('Assurance', {
  id: whole(),
  option: text(),
  montant: whole(),
});
export type Assurance = Of<typeof Assurance>;
