// The people of the platform: sign-up, sign-in, codes, papers and what each record tells of them.
import { DAY, iso, refuse } from '../core';
import type { Json, JsonObject } from '../core';
import type { User } from '../../../src/records/account';
import type { World } from '../world';

export type PhotoKind = 'profil' | 'cni' | 'automoto' | 'permis' | 'assurance';
export type PhotoState = 'inexistant' | 'attente_validation' | 'valide' | 'rejetee';
/**
 * `code` names the kept file and is absent as long as no picture was sent.
 */
interface Photo {
  state: PhotoState;
  code?: string;
}

/** What the identity form sets; every key is a key of the records too. */
export interface Identity {
  firstname: string;
  lastname: string;
  email: string;
  birthday?: string;
  genre?: string;
  profession?: string;
  apropos?: string;
  adresse?: string;
  /**
   * 0 means unknown here: `personRecord` then falls back to the account's last position.
   */
  latitude: number;
  longitude: number;
  workPlaceName?: string;
  latWorkPlace: number;
  lngWorkPlace: number;
  personneUrgence?: string;
  contactUrgence?: string;
  indicatifContactTel?: string;
}
/**
 * `updateIdentity` copies these and `identityDone` asks for them, except `apropos`. `genre` is not
 * here but among the `PREFERENCES`.
 */
const IDENTITY_TEXTS = [
  'firstname',
  'lastname',
  'email',
  'birthday',
  'profession',
  'apropos',
  'adresse',
  'workPlaceName',
  'personneUrgence',
  'contactUrgence',
  'indicatifContactTel',
] as const;
const IDENTITY_PLACES = ['latitude', 'longitude', 'latWorkPlace', 'lngWorkPlace'] as const;

export const PREFERENCES = [
  'userType',
  'genre',
  'enjoyMusicInCar',
  'discussInCar',
  'smokeInCar',
  'eatInCar',
  'acceptPeopleDisabilities',
  'tolerateStops',
] as const;
type Preferences = Partial<Record<(typeof PREFERENCES)[number], string>>;

/**
 * Licence and insurance papers together. `personRecord` cuts the year out of `issueDate` as its
 * first four characters, so that text has to begin with the year.
 */
interface Licence {
  issueDate?: string;
  startDate?: string;
  permisCategorie?: string;
  permisNumber?: string;
  deliveredPlace?: string;
  assureur?: string;
  typeAssurance?: string;
  assuredAt?: string;
  assuranceEndAt?: string;
}

/**
 * The live object, not a copy: `get`, `all` and the two searches hand out the same one, so a
 * change made by one holder is seen by the others.
 */
export interface Account {
  id: number;
  role: 'driver' | 'passenger' | 'agency';
  /** With its "+". */
  dialling: string;
  /**
   * Kept as it was typed; `byPhone` compares the digits alone.
   */
  phone: string;
  joined: number;
  identity: Identity;
  /** Not before the owner of the address has confirmed it. */
  emailVerified: boolean;
  photos: Record<PhotoKind, Photo>;
  preferences?: Preferences;
  licence: Licence;
  rating: number;
  votes: number;
  level: string;
  online: boolean;
  /** Search radius in kilometres. */
  radius: number;
  kidway: 'NONE' | 'ATTENTE' | 'ACTIF';
  /** False until the platform lets the driver work, perhaps from a known day on. */
  eligible: boolean;
  eligibleFrom?: number;
  subscribed: boolean;
  position?: { lat: number; lng: number; heading: number; at: number };
  /** The id of the member whose referral code was given. */
  sponsor?: number;
  /** A colleague whom the simulator plays: on the map, but never asked for a ride. */
  played: boolean;
}

/**
 * Role, phone, both names and the e-mail address are required, the rest may be left out. The
 * password travels along but does not become part of the account.
 */
type NewAccount = Pick<Account, 'role' | 'phone'> &
  Partial<Omit<Account, 'identity' | 'photos'>> & {
    identity: Partial<Identity> & Pick<Identity, 'firstname' | 'lastname' | 'email'>;
    photos?: Partial<Account['photos']>;
    password?: string;
  };

/**
 * "+229" gives "229", and null or undefined give an empty text.
 */
export const digits = (text: unknown) => String(text ?? '').replace(/\D/g, '');

export function createAccounts({ core, files }: World) {
  const accounts = new Map<number, Account>();
  // Beside the accounts, so that nothing that shows an account shows its password.
  const passwords = new Map<number, string>();
  const complaints: { by: number; reason: string; text: string }[] = [];

  // Joins dialling code and number before comparing, so "+229" with "01 61" finds the account kept
  // as "229" with "0161". If several match, the one added first is returned; with no match the
  // result is undefined.
  const byPhone = (dialling: unknown, phone: unknown) => {
    const wanted = digits(dialling) + digits(phone);
    return [...accounts.values()].find(({ dialling, phone }) => digits(dialling) + digits(phone) === wanted);
  };
  // Case does not count, nor do blanks around the address that is looked for.
  const byEmail = (email: unknown) =>
    [...accounts.values()].find(account => account.identity.email.toLowerCase() === String(email).trim().toLowerCase());
  // Takes ids as text too, since calls may carry them so. It refuses with 404 when nobody is
  // found; use `all.get` where a missing account is no error.
  const account = (id: unknown): Account => accounts.get(Number(id)) ?? refuse(404, 'Cet utilisateur n’existe pas.');

  // Does not look whether the phone or e-mail address is taken; a caller that needs them unique
  // has to search first. An `id` that is already in use would replace that account in the map.
  function addAccount({ password, identity, photos, id = core.nextId(), ...given }: NewAccount): Account {
    // One object serves several photo kinds and accounts made without photos get it for all five,
    // so a photo has to be replaced whole, as `sendPhoto` does, and not changed in place.
    const none = { state: 'inexistant' } as const;
    // The order decides: `given` overrides the defaults above it, and `identity` and `photos` come
    // after it because they are merged key by key with defaults of their own. A key given as
    // undefined still overrides its default.
    const made: Account = {
      id,
      dialling: '+229',
      joined: core.now(),
      licence: {},
      rating: 0,
      votes: 0,
      level: 'K-Débutant',
      emailVerified: true,
      online: false,
      radius: 5,
      kidway: 'NONE',
      eligible: true,
      subscribed: false,
      played: false,
      ...given,
      identity: { latitude: 0, longitude: 0, latWorkPlace: 0, lngWorkPlace: 0, ...identity },
      photos: { profil: none, cni: none, automoto: none, permis: none, assurance: none, ...photos },
    };
    accounts.set(id, made);
    // Without a password nothing is stored, and `passwordFits` then turns down whatever is tried.
    if (password) passwords.set(id, password);
    return made;
  }

  // The one check that can refuse runs first, so a 409 leaves the account untouched. Keys that are
  // missing or of another type are passed over, which allows a partial form.
  function updateIdentity(owner: Account, form: JsonObject) {
    // Parts that the form lacks come from the account, so a form without a phone looks up the
    // owner's own number and passes.
    const other = byPhone(form.indicatifTel ?? owner.dialling, form.tel ?? owner.phone);
    if (other && other !== owner) refuse(409, 'Ce numéro de téléphone est déjà utilisé.');
    // Has to stand before the loop, which overwrites the old address that it compares with. A
    // change of case alone also asks for a new confirmation.
    if (typeof form.email === 'string' && form.email !== owner.identity.email) owner.emailVerified = false;
    for (const key of IDENTITY_TEXTS) if (typeof form[key] === 'string') owner.identity[key] = form[key];
    for (const key of IDENTITY_PLACES) if (typeof form[key] === 'number') owner.identity[key] = form[key];
    // A text without a single digit is ignored, so the form cannot blank the phone.
    if (typeof form.tel === 'string' && digits(form.tel)) owner.phone = form.tel;
    // "229" and "+229" both end up as "+229".
    if (typeof form.indicatifTel === 'string') owner.dialling = `+${digits(form.indicatifTel)}`;
  }

  // `genre` and the coordinates are not asked for; a missing text and an empty one both count as
  // not done.
  const identityDone = ({ identity }: Account) =>
    IDENTITY_TEXTS.every(key => key === 'apropos' || Boolean(identity[key]));

  /** The person's record: the same keys serve the account's own record. */
  function personRecord(of: Account) {
    const { identity, licence } = of;
    // Written as the form sends it: "17/04/1987".
    const born = Date.parse(identity.birthday?.split('/').toReversed().join('-') ?? '');
    // 365.25 days is the mean year with leap days. Born on 17/04/1987 and seen on 11 March 2026,
    // that is 14,208 days or 38.9 years, so 38. A missing or unreadable birthday makes this NaN,
    // which the record turns into null.
    const age = Math.floor((core.now() - born) / (365.25 * DAY));
    const { position } = of;
    // People have ids of their own, 100,000 above the account's: account 10,001 is person 110,001.
    // The keys after the spread replace raw identity values, so a latitude of 0 gives way to that
    // of the position, and to 0 without one.
    return {
      id: of.id + 100_000,
      age: Number.isFinite(age) ? age : null,
      name: `${identity.firstname} ${identity.lastname}`,
      ...(identity as unknown as Record<keyof Identity, Json>),
      tel: of.phone,
      indicatifTel: of.dialling,
      ville: identity.adresse ?? null,
      pays: 'Bénin',
      boitePostal: '',
      profileImage: files.address(of.photos.profil.code) ?? '',
      latitude: identity.latitude || (position?.lat ?? 0),
      longitude: identity.longitude || (position?.lng ?? 0),
      permisSrc: files.address(of.photos.permis.code),
      permisCategorie: licence.permisCategorie ?? null,
      permisAnnee: licence.issueDate?.slice(0, 4) ?? null,
      permisNumuero: licence.permisNumber ?? null,
      assureur: licence.assureur ?? null,
      typeAssurance: licence.typeAssurance ?? null,
      assuredAt: licence.assuredAt ?? null,
      assuranceEndAt: licence.assuranceEndAt ?? null,
      assuranceSrc: files.address(of.photos.assurance.code),
    };
  }
  /** What the account's own record and the public profile share. */
  const shown = ({ photos, ...of }: Account) => ({
    id: of.id,
    active: true,
    userType: of.role === 'passenger' ? 'PASSAGER' : (of.preferences?.userType ?? 'CONDUCTEUR'),
    emailVerified: of.emailVerified,
    telephoneVerified: true,
    cniVerified: photos.cni.state === 'valide',
    permisVerified: photos.permis.state === 'valide',
    pictureVerified: photos.profil.state === 'valide',
    userValidated: photos.profil.state === 'valide' && (of.role === 'passenger' || photos.cni.state === 'valide'),
    rating: of.rating,
    nombreVote: of.votes,
    userAvatarExt: photos.profil.code ? 'png' : '',
    userCniExt: photos.cni.code ? 'png' : '',
    uid: `u${of.id}`,
    dateCreation: iso(of.joined),
    profile: files.address(photos.profil.code),
  });
  function userRecord(of: Account): JsonObject {
    const { photos } = of;
    // The person's id moves to `personne`, leaving `id` to the account's number that `shown`
    // brings.
    const { id: personne, ...person } = personRecord(of);
    // `satisfies` ties the keys to `User`: a key that the app's record gains or loses stops this
    // from compiling. `position` and `taxi_type` are blank here, and the list of colleagues fills
    // them in.
    return {
      ...person,
      ...shown(of),
      personne: personne!,
      username: of.dialling + of.phone,
      autoMotoVerified: photos.automoto.state === 'valide',
      assuranceVerified: photos.assurance.state === 'valide',
      userAvatarCode: photos.profil.code ?? null,
      userCniCode: photos.cni.code ?? null,
      level: of.level,
      levelRate: of.rating,
      isAdmin: false,
      deleteByUser: false,
      zentaxi: of.role === 'driver',
      zentaxi_abonnement: of.subscribed ? 'ACTIF' : null,
      tokenSalt: null,
      position: null,
      taxi_type: '',
    } satisfies Record<keyof User, Json>;
  }

  return {
    all: accounts,
    complaints,
    get: account,
    add: addAccount,
    findByPhone: byPhone,
    findByEmail: byEmail,
    // Asking `has` first keeps an account without a password from matching a sign-in that sends
    // none, where both sides would be undefined.
    passwordFits: (user: Account, password: unknown) => passwords.has(user.id) && passwords.get(user.id) === password,
    changePassword: (user: Account, password: unknown) => {
      // `refuse` returns `never`, so from here on TypeScript knows the password as a non-empty
      // string.
      if (typeof password !== 'string' || !password) refuse(400, 'Veuillez choisir un mot de passe.');
      passwords.set(user.id, password);
    },
    updateIdentity,
    identityDone,
    /** The code with which a member brings others in. */
    referralCode: ({ id, identity }: Account) =>
      `${identity.firstname
        .normalize('NFD')
        .replace(/[^a-z]/gi, '')
        .slice(0, 4)
        .toUpperCase()}${id}`,
    // Only the account and its password go. Records that name it by id, such as a vehicle's
    // `owner`, are not touched, so they must cope with finding nobody.
    remove: (user: Account) => {
      accounts.delete(user.id);
      passwords.delete(user.id);
    },
    // A new picture puts its kind back to waiting even if the former one was valid, so the
    // matching "verified" marks in the records turn false until it is reviewed.
    sendPhoto: (owner: Account, kind: PhotoKind, bytes: Uint8Array<ArrayBuffer>) => {
      owner.photos[kind] = { state: 'attente_validation', code: files.keep(bytes, 'image') };
    },
    userRecord,
    personRecord,
    /** What everybody may see of somebody. */
    publicProfile: (of: Account, trips = 0, seats = 0): JsonObject => ({
      ...shown(of),
      username: `${of.identity.firstname} ${of.identity.lastname.slice(0, 1)}.`,
      niveau: of.level,
      personne: personRecord(of),
      nombreTrajet: trips,
      preferences: (of.preferences as JsonObject | undefined) ?? null,
      nbrPlaceReserve: seats,
    }),
  };
}
