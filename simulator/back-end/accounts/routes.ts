// Sign-in and sign-up, codes, the account with its papers, vehicles and photos, and other people's profiles.
import type { Call, Handler, Routes } from '../router';
import { PREFERENCES } from './world';
import type { PhotoKind } from './world';
import { refuse } from '../core';
import type { JsonObject } from '../core';

const done = { Done: true };

/** Sends a photo as it is, only to its owner. */
const photo =
  (kind: PhotoKind): Handler =>
  ({ world, user }) => {
    const { bytes, type } = world.openFile(user.photos[kind].code);
    return new Response(bytes, { headers: { 'Content-Type': type } });
  };
const sentFile = async (call: Call, part: string) => {
  const file = (await call.form()).get(part);
  return file instanceof File ? new Uint8Array(await file.arrayBuffer()) : refuse(400, 'Aucun fichier n’a été reçu.');
};
const upload =
  (kind: PhotoKind, part: string): Handler =>
  async call => {
    const { world, user } = call;
    const bytes = await sentFile(call, part);
    world.sendPhoto(user, kind, bytes);
    const vehicle = world.drivenBy(user);
    if (kind === 'automoto' && vehicle) {
      Object.assign(vehicle, { verified: false, pictures: [user.photos.automoto.code!, ...vehicle.pictures.slice(1)] });
    }
    return done;
  };

/** For people who are not signed in. */
export const openRoutes: Routes = {
  'POST /auth/exist': async ({ world, body }) => {
    const { phoneCode, tel } = await body();
    return { exist: world.findByPhone(phoneCode, tel) !== undefined };
  },
  'POST /auth/exist-mail': async ({ world, body }) => ({
    exist: world.findByEmail((await body()).email) !== undefined,
  }),
  'POST /auth/login/zentaxi': async ({ world, body }) => {
    const { indicatifTel, username, password } = await body();
    const { account, token } = world.signIn(indicatifTel, username, password);
    return { ...world.userRecord(account), tokenSalt: token };
  },
  'POST /auth/register/vtc': async ({ world, body }) => {
    const account = world.register(await body());
    return { ...world.userRecord(account), tokenSalt: world.openSession(account) };
  },
  'POST /password-forgotten': async ({ world, body }) => {
    const { telephone, indicatif } = await body();
    world.sendCode(indicatif, telephone);
    return done;
  },
  'POST /verify-code': async ({ world, body }) => {
    const { telephone, indicatif, code } = await body();
    world.verifyCode(indicatif, telephone, code);
    return done;
  },
  'POST /auth/password-restore': async ({ world, body }) => {
    const { telephone, indicatif, newPassword } = await body();
    world.restorePassword(indicatif, telephone, newPassword);
    return done;
  },
  // Pictures that records name: their names are secret, so they need no token.
  'GET /files/{name}': ({ world, value }) => {
    const { bytes, type } = world.openFile(value('name'));
    return new Response(bytes, { headers: { 'Content-Type': type, 'Cache-Control': 'max-age=31536000, immutable' } });
  },
};

export const accountRoutes: Routes = {
  'POST /edit-password': async ({ world, user, body }) => {
    const { idUser, password } = await body();
    if (idUser !== user.id) refuse(403, 'Vous ne pouvez changer que votre propre mot de passe.');
    world.changePassword(user, password);
    return done;
  },
  'POST /user/delete': ({ world, user }) => {
    if (world.currentRide(user.id)) refuse(409, 'Terminez votre course avant de supprimer votre compte.');
    world.removeAccount(user);
    return done;
  },

  'GET /me': ({ world, user }) => ({ user: world.userRecord(user), personne: world.personRecord(user) }),
  'GET /me/zuri': ({ world, user }) => {
    const { profil, cni, automoto } = user.photos;
    return {
      profil: world.identityDone(user),
      preference: user.preferences !== undefined,
      vehicule: world.vehicleDone(user),
      photo_profil: profil.state,
      photo_cni: cni.state,
      photo_automoto: automoto.state,
      profil_link: world.fileAddress(profil.code),
      cni_link: world.fileAddress(cni.code),
      automoto_link: world.fileAddress(automoto.code),
    };
  },
  'PUT /users/{id}': async ({ world, user, value, body }) => {
    if (Number(value('id')) !== user.id) refuse(403, 'Vous ne pouvez modifier que votre propre compte.');
    world.updateIdentity(user, await body());
    return world.userRecord(user);
  },
  'GET /users/details': ({ world, value }) => {
    const of = world.account(value('id'));
    return world.publicProfile(of, world.finishedRides(of).length);
  },
  'POST /signal-profil': async ({ world, user, body }) => {
    const { motif, contenu } = await body();
    if (!motif || !contenu) refuse(400, 'Veuillez indiquer le motif et une explication.');
    world.complaints.push({ by: user.id, reason: String(motif), text: String(contenu) });
    return done;
  },
  'POST /vip/verify-by-user': async ({ world, body }) => {
    const driver = world.account((await body()).idConducteur);
    return { Done: driver.level === 'K-Ambassadeur' };
  },
  'GET /preferences': ({ user }) => user.preferences ?? {},
  'PUT /preferences': async ({ user, body }) => {
    const answers = await body();
    const missing = PREFERENCES.some(key => typeof answers[key] !== 'string' || !answers[key]);
    if (missing) refuse(400, 'Veuillez répondre à toutes les questions.');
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
    const vehicle = world.drivenBy(user);
    return vehicle ? world.vehicleRecord(vehicle) : {};
  },
  'GET /auto_moto/list/vtc': ({ world, user }) => world.vehiclesOf(user).map(vehicle => world.vehicleRecord(vehicle)),
  'POST /auto_moto/vtc': async ({ world, user, body }) => {
    const vehicle = world.addVehicle(user, await body());
    if (!world.drivenBy(user)) world.drive(user, vehicle.id);
    return world.vehicleRecord(vehicle);
  },
  'PUT /auto_moto': async ({ world, user, body }) => {
    const vehicle = world.drivenBy(user) ?? refuse(404, 'Vous n’avez pas encore de véhicule.');
    return world.vehicleRecord(world.updateVehicle(vehicle, await body()));
  },
  'POST /choose-vehicule/vtc': async ({ world, user, body }) => {
    if (world.currentRide(user.id)) refuse(409, 'Terminez votre course avant de changer de véhicule.');
    world.drive(user, (await body()).autoId);
    return done;
  },

  'GET /permis': ({ user }) => user.licence,
  'POST /auto_moto/add_assurance-info': async ({ user, body }) => {
    const { assureur, typeAssurance, assuredAt, assuranceEndAt } = (await body()) as Record<string, string>;
    if (!assureur || !typeAssurance || !assuredAt || !assuranceEndAt) refuse(400, 'Veuillez remplir tous les champs.');
    return Object.assign(user.licence, { assureur, typeAssurance, assuredAt, assuranceEndAt });
  },
  'GET /assurer': () => [
    { id: 1, option: 'Tiers simple', montant: 12_000 },
    { id: 2, option: 'Tiers étendu', montant: 21_500 },
    { id: 3, option: 'Tous risques', montant: 48_000 },
  ],

  'GET /parrain/code': ({ world, user }) => {
    const members = [...world.accounts.values()].filter(member => member.sponsor === user.id);
    const active = members.filter(member => world.finishedRides(member).length > 0);
    const idle = members.filter(member => !active.includes(member)).map(world.userRecord);
    return {
      code: world.referralCode(user),
      actif: world.finishedRides(user).length > 0,
      inscrits: members.length,
      covoiture: 0,
      totalGain: active.length * REWARD.parrain,
      notCovoiture: members.length,
      notCovoitureList: members.map(world.userRecord),
      course: active.length,
      notCourse: idle.length,
      notCourseList: idle,
    } satisfies JsonObject;
  },
  'POST /parrain/code': ({ world, user, value }) => {
    const code = value('code').trim().toUpperCase();
    const sponsor = [...world.accounts.values()].find(member => world.referralCode(member) === code && member !== user);
    if (!sponsor) refuse(404, 'Code non valide');
    if (user.sponsor && user.sponsor !== sponsor.id) refuse(409, 'Vous avez déjà un parrain.');
    user.sponsor = sponsor.id;
    return done;
  },
  'GET /valeur/parrain': () => REWARD,
};

const REWARD = { parrain: 500, membre: 250 };
