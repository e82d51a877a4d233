// Sign-in and sign-up, codes, the account with its papers, vehicles and photos, and other people's profiles.
import { sentFile } from '../router';
import type { Handler, Routes } from '../router';
import { PREFERENCES } from './world';
import type { PhotoKind } from './world';
import { done, refuse } from '../core';
import type { JsonObject } from '../core';

/** Sends a photo as it is, only to its owner. */
const photo =
  (kind: PhotoKind): Handler =>
  ({ world, user }) => {
    const { bytes, type } = world.files.open(user.photos[kind].code);
    return new Response(bytes, { headers: { 'Content-Type': type } });
  };
/**
 * Makes the handler that stores a photo in the slot `kind`, read from the form part named `part`.
 */
const upload =
  (kind: PhotoKind, part: string): Handler =>
  async ({ world, user, form }) => {
    // This has to come first: the vehicle below takes its picture from
    // `user.photos.automoto.code`, which must already be the new one.
    world.accounts.sendPhoto(user, kind, await sentFile(await form(), part));
    const vehicle = world.vehicles.drivenBy(user);
    if (kind === 'automoto' && vehicle) {
      // Only the first picture is replaced: with pictures a and b, sending c leaves c and b. The
      // vehicle loses its verified mark, since nobody has reviewed the new picture. A driver
      // without a vehicle just keeps the photo on the account.
      Object.assign(vehicle, { verified: false, pictures: [user.photos.automoto.code!, ...vehicle.pictures.slice(1)] });
    }
    return done;
  };

/** For people who are not signed in. */
export const openRoutes: Routes = {
  'POST /auth/exist': async ({ world, body }) => {
    const { phoneCode, tel } = await body();
    return { exist: world.accounts.findByPhone(phoneCode, tel) !== undefined };
  },
  'POST /auth/exist-mail': async ({ world, body }) => ({
    exist: world.accounts.findByEmail((await body()).email) !== undefined,
  }),
  'POST /auth/login/zentaxi': async ({ world, body }) => {
    // `username` holds the phone number. The `tokenSalt` in the reply is the session token that
    // the client sends back as its bearer token.
    const { indicatifTel, username, password } = await body();
    const { account, token } = world.sessions.signIn(indicatifTel, username, password);
    return { ...world.accounts.userRecord(account), tokenSalt: token };
  },
  'POST /auth/register/vtc': async ({ world, body }) => {
    // Signing up also opens a session, so the client needs no separate login. If `register`
    // refuses the form, no session is opened.
    const account = world.sessions.register(await body());
    return { ...world.accounts.userRecord(account), tokenSalt: world.sessions.open(account) };
  },
  'POST /password-forgotten': async ({ world, body }) => {
    const { telephone, indicatif } = await body();
    world.sessions.sendCode(indicatif, telephone);
    return done;
  },
  'POST /verify-code': async ({ world, body }) => {
    const { telephone, indicatif, code } = await body();
    world.sessions.verifyCode(indicatif, telephone, code);
    return done;
  },
  'POST /auth/password-restore': async ({ world, body }) => {
    const { telephone, indicatif, newPassword } = await body();
    world.sessions.restorePassword(indicatif, telephone, newPassword);
    return done;
  },
};

export const accountRoutes: Routes = {
  'POST /edit-password': async ({ world, user, body }) => {
    const { idUser, password } = await body();
    // The comparison is strict and the id comes from a JSON body, so it must be a number; the text
    // "7" would be refused even for account 7.
    if (idUser !== user.id) refuse(403, 'Vous ne pouvez changer que votre propre mot de passe.');
    world.accounts.changePassword(user, password);
    return done;
  },
  'POST /user/delete': ({ world, user }) => {
    // A ride under way refers to its driver, so the account can't go before the ride has ended.
    if (world.rides.current(user.id)) refuse(409, 'Terminez votre course avant de supprimer votre compte.');
    world.accounts.remove(user);
    return done;
  },

  'GET /me': ({ world, user }) => ({
    user: world.accounts.userRecord(user),
    personne: world.accounts.personRecord(user),
  }),
  'GET /me/zuri': ({ world, user }) => {
    // Reports three of the five photo kinds; licence and insurance photos play no part in this
    // summary. The three flags are worked out from the account at each request, so nothing has to
    // be kept in step with them.
    const { profil, cni, automoto } = user.photos;
    return {
      profil: world.accounts.identityDone(user),
      preference: user.preferences !== undefined,
      vehicule: world.vehicles.isComplete(user),
      photo_profil: profil.state,
      photo_cni: cni.state,
      photo_automoto: automoto.state,
      profil_link: world.files.address(profil.code),
      cni_link: world.files.address(cni.code),
      automoto_link: world.files.address(automoto.code),
    };
  },
  'PUT /users/{id}': async ({ world, user, value, body }) => {
    // Values from the path are text, hence the conversion before the strict comparison.
    if (Number(value('id')) !== user.id) refuse(403, 'Vous ne pouvez modifier que votre propre compte.');
    world.accounts.updateIdentity(user, await body());
    return world.accounts.userRecord(user);
  },
  'GET /users/details': ({ world, value }) => {
    const of = world.accounts.get(value('id'));
    return world.accounts.publicProfile(of, world.trips.published(of).length);
  },
  'POST /signal-profil': async ({ world, user, body }) => {
    const { motif, contenu } = await body();
    if (!motif || !contenu) refuse(400, 'Veuillez indiquer le motif et une explication.');
    world.accounts.complaints.push({ by: user.id, reason: String(motif), text: String(contenu) });
    return done;
  },
  'POST /vip/verify-by-user': async ({ world, body }) => {
    const driver = world.accounts.get((await body()).idConducteur);
    // This goes by the driver's level alone; a vehicle of class VIP doesn't count.
    return { Done: driver.level === 'K-Ambassadeur' };
  },
  'GET /preferences': ({ user }) => user.preferences ?? refuse(404, 'Vous n’avez pas encore indiqué vos préférences.'),
  'PUT /preferences': async ({ user, body }) => {
    const answers = await body();
    // All answers are checked before any is stored, so a refused form leaves the former
    // preferences intact. An empty text counts as unanswered.
    const missing = PREFERENCES.some(key => typeof answers[key] !== 'string' || !answers[key]);
    if (missing) refuse(400, 'Veuillez répondre à toutes les questions.');
    // Copies just the known keys, so whatever else the body holds is dropped. The whole set is
    // replaced, not merged.
    user.preferences = Object.fromEntries(PREFERENCES.map(key => [key, answers[key] as string]));
    return user.preferences;
  },

  'GET /me/avatar': photo('profil'),
  'GET /me/cni': photo('cni'),
  'GET /auto_moto/get_picture': photo('automoto'),
  'GET /auto_moto/get_permis': photo('permis'),
  'GET /auto_moto/get_assurance': photo('assurance'),
  'POST /me/avatar': upload('profil', 'avatar'),
  'POST /me/cni': upload('cni', 'cni'),
  'POST /auto_moto/add_picture': upload('automoto', 'file'),
  'POST /auto_moto/add_permis': upload('permis', 'file'),
  'POST /auto_moto/add_assurance': upload('assurance', 'file'),

  'GET /auto_moto_vtc': ({ world, user }) => {
    const vehicle = world.vehicles.drivenBy(user);
    return vehicle ? world.vehicles.record(vehicle) : {};
  },
  'GET /auto_moto/list/vtc': ({ world, user }) =>
    world.vehicles.of(user).map(vehicle => world.vehicles.record(vehicle)),
  'POST /auto_moto/vtc': async ({ world, user, body }) => {
    const vehicle = world.vehicles.add(user, await body());
    // Only a driver who drives nothing yet is put on the new vehicle. Later additions leave the
    // current one in place until `/choose-vehicule/vtc` is called.
    if (!world.vehicles.drivenBy(user)) world.vehicles.drive(user, vehicle.id);
    return world.vehicles.record(vehicle);
  },
  'PUT /auto_moto': async ({ world, user, body }) => {
    const vehicle = world.vehicles.drivenBy(user) ?? refuse(404, 'Vous n’avez pas encore de véhicule.');
    world.vehicles.update(vehicle, await body());
    // The reviewer looks at it again.
    vehicle.verified = false;
    const { automoto } = user.photos;
    // Only an accepted photo goes back to waiting. One that was rejected or never sent keeps its
    // state, as new vehicle details don't make up for it.
    if (automoto.state === 'valide') user.photos.automoto = { ...automoto, state: 'attente_validation' };
    return world.vehicles.record(vehicle);
  },
  'POST /choose-vehicule/vtc': async ({ world, user, body }) => {
    // The vehicle must stay the same for the whole of a ride, so this is checked before the choice
    // is even read.
    if (world.rides.current(user.id)) refuse(409, 'Terminez votre course avant de changer de véhicule.');
    const choice = await body();
    if (choice.user !== user.id) refuse(403, 'Vous ne pouvez choisir que votre propre véhicule.');
    world.vehicles.drive(user, choice.autoId);
    return done;
  },

  'GET /permis': ({ user }) => user.licence,
  'POST /auto_moto/add_assurance-info': async ({ user, body }) => {
    const { assureur, typeAssurance, assuredAt, assuranceEndAt } = (await body()) as Record<string, string>;
    if (!assureur || !typeAssurance || !assuredAt || !assuranceEndAt) refuse(400, 'Veuillez remplir tous les champs.');
    // Insurance details live in the same record as the driving licence; merging keeps the licence
    // number, dates and category that are already there.
    return Object.assign(user.licence, { assureur, typeAssurance, assuredAt, assuranceEndAt });
  },
  'GET /assurer': () => [
    { id: 1, option: 'Tiers simple', montant: 12_000 },
    { id: 2, option: 'Tiers étendu', montant: 21_500 },
    { id: 3, option: 'Tous risques', montant: 48_000 },
  ],

  'GET /parrain/code': ({ world, user }) => {
    const members = [...world.accounts.all.values()].filter(member => member.sponsor === user.id);
    // A member counts as active from the first finished ride, and only active members earn the
    // sponsor something: with three members of whom two have ridden, `totalGain` is 2 × 500 = 1000
    // and `notCourse` is 1.
    const active = members.filter(member => world.rewards.finishedRides(member).length > 0);
    const idle = members.filter(member => !active.includes(member)).map(world.accounts.userRecord);
    return {
      code: world.accounts.referralCode(user),
      actif: world.rewards.finishedRides(user).length > 0,
      inscrits: members.length,
      covoiture: 0,
      totalGain: active.length * REWARD.parrain,
      notCovoiture: members.length,
      notCovoitureList: members.map(world.accounts.userRecord),
      course: active.length,
      notCourse: idle.length,
      notCourseList: idle,
    } satisfies JsonObject;
  },
  'POST /parrain/code': ({ world, user, value }) => {
    // Codes are compared in capitals and without outer spaces, so a code typed in small letters
    // still matches. Leaving out `user` in the search keeps people from sponsoring themselves.
    const code = value('code').trim().toUpperCase();
    const sponsor = [...world.accounts.all.values()].find(
      member => world.accounts.referralCode(member) === code && member !== user,
    );
    if (!sponsor) refuse(404, 'Code non valide');
    // Sending the same sponsor's code again succeeds and changes nothing; only a switch to another
    // sponsor is refused.
    if (user.sponsor && user.sponsor !== sponsor.id) refuse(409, 'Vous avez déjà un parrain.');
    user.sponsor = sponsor.id;
    return done;
  },
  'GET /valeur/parrain': () => REWARD,
};

/**
 * The handlers above read this when a request comes in, long after the module has loaded, so it
 * may stand below them.
 */
const REWARD = { parrain: 500, membre: 250 };
