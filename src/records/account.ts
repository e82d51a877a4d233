// The account records: the driver and every other user, their vehicles, papers and travel preferences.
import { any, flag, nested, now, real, record, stamp, text, textOrNumber, texts, whole } from './codec';
import type { Of } from './codec';

/** A platform user: the signed-in driver and everyone whom other records name. */
export const User = record('User', {
  id: whole(),
  username: text(),
  active: flag(),
  userType: text(),
  emailVerified: flag(false),
  telephoneVerified: flag(false),
  autoMotoVerified: flag(false),
  cniVerified: flag(false),
  permisVerified: flag(false),
  assuranceVerified: flag(false),
  pictureVerified: flag(false),
  userValidated: flag(false),
  rating: whole(),
  nombreVote: whole(),
  userAvatarExt: text(''),
  userAvatarCode: text(),
  userCniExt: text(''),
  userCniCode: text(),
  uid: text(''),
  dateCreation: text(),
  level: text(),
  levelRate: whole(),
  isAdmin: flag(),
  deleteByUser: flag(false),
  zentaxi: flag(),
  personne: whole(),
  zentaxi_abonnement: text(),
  tokenSalt: text(),
  lastname: text(),
  firstname: text(),
  email: text(),
  tel: text(),
  adresse: text(),
  workPlaceName: text(),
  ville: text(''),
  longitude: real(0),
  latitude: real(0),
  lngWorkPlace: real(0),
  latWorkPlace: real(0),
  pays: text(),
  boitePostal: text(''),
  birthday: text(),
  genre: text(),
  profileImage: text(''),
  profile: text(),
  profession: text(),
  apropos: text(),
  permisSrc: text(),
  permisCategorie: text(),
  permisAnnee: text(),
  permisNumuero: text(),
  assureur: text(),
  typeAssurance: text(),
  assuredAt: text(),
  assuranceEndAt: text(),
  assuranceSrc: text(),
  personneUrgence: text(),
  contactUrgence: text(),
  indicatifTel: text(),
  indicatifContactTel: text(),
  get position() {
    return nested(DriverPosition);
  },
  taxi_type: text(''),
});
export type User = Of<typeof User>;

/** Where a user was last seen. */
export const DriverPosition = record('DriverPosition', {
  id: whole(),
  lieu: text(''),
  longitude: real(0),
  latitude: real(0),
  updatedAt: stamp(now),
  createdAt: stamp(now),
  headingAccuracy: any(0),
  get conducteur() {
    return nested(User);
  },
  get vehicule() {
    return nested(AutoMoto);
  },
});
export type DriverPosition = Of<typeof DriverPosition>;

/** The personal details that the back end keeps apart from the account. */
export const Person = record('Person', {
  id: whole(),
  age: whole(),
  lastname: text(),
  firstname: text(),
  name: text(),
  email: text(),
  tel: text(),
  adresse: text(),
  ville: text(),
  pays: text(),
  boitePostal: text(),
  birthday: text(),
  profileImage: text(),
  profession: text(),
  apropos: text(),
  permisSrc: text(),
  permisCategorie: text(),
  personneUrgence: text(),
  contactUrgence: text(),
  permisAnnee: text(),
  permisNumuero: text(),
  workPlaceName: text(),
  lngWorkPlace: real(0),
  latWorkPlace: real(0),
  longitude: real(0),
  latitude: real(0),
  indicatifTel: text(),
  indicatifContactTel: text(),
});
export type Person = Of<typeof Person>;

/** The answers of the travel questionnaire. */
export const Preferences = record('Preferences', {
  userType: text(),
  genre: text(),
  enjoyMusicInCar: text(),
  discussInCar: text(),
  smokeInCar: text(),
  eatInCar: text(),
  acceptPeopleDisabilities: text(),
  tolerateStops: text(),
});
export type Preferences = Of<typeof Preferences>;

/** Driving licence and insurance. */
export const Permis = record(
  'Permis',
  {
    issueDate: text(),
    startDate: text(),
    permisCategorie: text(),
    permisNumber: text(),
    deliveredPlace: text(),
    assureur: text(),
    typeAssurance: text(),
    assuredAt: stamp(),
    assuranceEndAt: stamp(),
  },
  { strict: true },
);
export type Permis = Of<typeof Permis>;

/** A driver's vehicle. */
export const AutoMoto = record('AutoMoto', {
  id: whole(),
  autoMotoPictureCode: text(),
  autoMotoName: text(),
  autoMotoImmatriculation: text(),
  autoMotoModel: text(),
  autoMotoCategorie: text(),
  autoMotoCouleur: text(),
  autoMotoNumeroCarteGrise: text(),
  autoMotoMotorisation: text(),
  autoMotoAnneeMiseEnCirculation: textOrNumber(),
  aClimatisation: flag(),
  nombreSieges: whole(),
  picture: text(),
  location: any(),
  autoMotoVerified: flag(false),
  idSecond: whole(),
  isVTC: flag(false),
  type: text(''),
  vehiculePicture: texts([]),
});
export type AutoMoto = Of<typeof AutoMoto>;

/** How far the account is complete. */
export const AccountValidation = record('AccountValidation', {
  profil: flag(false),
  preference: flag(false),
  vehicule: flag(false),
  photo_profil: text(''),
  photo_cni: text(''),
  photo_automoto: text(''),
  profil_link: text(''),
  cni_link: text(''),
  automoto_link: text(''),
});
export type AccountValidation = Of<typeof AccountValidation>;

/** The sign-up form. */
export const UserForm = record('UserForm', {
  name: text(),
  firstname: text(),
  email: text(),
  tel: text(),
  sexe: text(),
  password: text(),
});
export type UserForm = Of<typeof UserForm>;

/** The answer to an uploaded photo or document. */
export const RResponse = record('RResponse', { Done: flag() }, { strict: true });
export type RResponse = Of<typeof RResponse>;

/** Whether the device lets the app draw over others. */
export const OverlayPermissionModel = record(
  'OverlayPermissionModel',
  {
    granted: flag(),
    available: flag(),
    canOpenSettings: flag(),
    canOpenAccessibility: flag(),
    hasActualControl: flag(),
    manufacturer: text(),
    model: text(),
    brand: text(),
    isProblematicDevice: flag(),
    hasNoOverlayControl: flag(),
    method: text(),
    androidVersion: any(),
    sdkInt: any(),
    fromCache: flag(),
  },
  { strict: true },
);
export type OverlayPermissionModel = Of<typeof OverlayPermissionModel>;
