// Who is signed in: tokens, sign-up and sign-in, and the codes of a forgotten password.
import { createHmac } from 'node:crypto';
import { digits } from './world';
import type { Account } from './world';
import { MINUTE, refuse } from '../core';
import type { JsonObject } from '../core';
import type { World } from '../world';

const CODE_LIFE = 5 * MINUTE;
const CODE_PAUSE = MINUTE / 2;

/**
 * Keeps codes and ended sessions by account id. Open sessions aren't stored at all: a token proves
 * itself by its signature, and `ended` only records up to which moment an account's tokens are
 * void.
 */
export function createSessions({ core, accounts }: World) {
  const codes = new Map<number, { code: string; sent: number; tries: number; verified: boolean }>();
  const ended = new Map<number, { at: number; status: number }>();
  let latest = 0;

  // The key is no secret: the simulator guards nothing, and sessions outlive its restart this way.
  const sign = (text: string) => createHmac('sha256', 'simulator').update(text).digest('base64url').slice(0, 24);
  const phoneOwner = (dialling: unknown, phone: unknown) =>
    accounts.findByPhone(dialling, phone) ?? refuse(404, 'Aucun compte ne correspond à ce numéro.');

  function openSession(user: Account): string {
    // Makes times strictly rising even if the clock stands still: two sessions opened at 1000 get
    // 1000 and 1001, so no two tokens are alike.
    latest = Math.max(core.now(), latest + 1);
    const text = `${user.id}.${latest}`;
    return `${text}.${sign(text)}`;
  }

  return {
    open: openSession,
    // Turns a token of the form id.time.signature back into its account. The signature covers both
    // id and time, so altering either gives 401, as does an account that has been removed.
    owner: (token: string): Account => {
      const [id, at, signature] = token.split('.');
      const owner = accounts.all.get(Number(id));
      if (!owner || signature !== sign(`${id}.${at}`)) refuse(401, 'Veuillez vous connecter.');
      const end = ended.get(owner.id);
      if (end && Number(at) <= end.at) refuse(end.status, 'Votre session a expiré. Veuillez vous reconnecter.');
      return owner;
    },
    /** Every token that the user holds now is refused from now on. */
    end: (user: number, status: 401 | 403 | 498 = 401) => {
      // `latest` may be ahead of the clock. If tokens 1000 and 1001 were issued at clock 1000, the
      // end is set at 1001 and covers both, and the next session gets at least 1002.
      latest = Math.max(core.now(), latest);
      ended.set(user, { at: latest, status });
    },
    signIn: (dialling: unknown, phone: unknown, password: unknown) => {
      const account = accounts.findByPhone(dialling, phone) ?? refuse(404, 'Cet utilisateur n’existe pas.');
      if (!accounts.passwordFits(account, password)) refuse(400, 'Identifiants incorrects.');
      return { account, token: openSession(account) };
    },
    register: (form: JsonObject): Account => {
      const [firstname, lastname, email] = [form.firstname, form.lastname, form.email].map(text =>
        String(text ?? '').trim(),
      );
      if (!firstname || !lastname || !email || !digits(form.tel) || !form.password) {
        refuse(400, 'Veuillez remplir tous les champs.');
      }
      // Both checks come before `add`, so a refused form leaves no account behind.
      if (accounts.findByPhone(form.indicatifTel, form.tel)) refuse(409, 'Ce numéro de téléphone est déjà utilisé.');
      if (accounts.findByEmail(email)) refuse(409, 'Cette adresse email est déjà utilisée.');
      return accounts.add({
        role: 'driver',
        dialling: `+${digits(form.indicatifTel)}`,
        phone: String(form.tel).trim(),
        password: String(form.password),
        identity: { firstname, lastname, email },
        emailVerified: false,
      });
    },

    sendCode: (dialling: unknown, phone: unknown) => {
      const owner = phoneOwner(dialling, phone);
      const last = codes.get(owner.id);
      if (last && core.now() - last.sent < CODE_PAUSE) {
        refuse(429, 'Un code vient de vous être envoyé. Patientez un instant avant d’en demander un autre.');
      }
      const code = String(core.random.between(10_000, 99_999));
      // A new code replaces the former one, and with it the count of tries and any verification
      // already made.
      codes.set(owner.id, { code, sent: core.now(), tries: 0, verified: false });
      core.services.code(owner.dialling + owner.phone, code);
    },
    verifyCode: (dialling: unknown, phone: unknown, code: unknown) => {
      const sent = codes.get(phoneOwner(dialling, phone).id);
      if (!sent || core.now() - sent.sent > CODE_LIFE) {
        refuse(400, 'Ce code a expiré. Veuillez en demander un nouveau.');
      }
      // Counted before the comparison, so five guesses are compared and the sixth is refused even
      // if it is right.
      if (++sent.tries > 5) refuse(400, 'Trop de tentatives. Veuillez demander un nouveau code.');
      if (sent.code !== String(code)) refuse(400, 'Le code saisi est incorrect.');
      sent.verified = true;
    },
    /** A verified code serves for one new password. */
    restorePassword: (dialling: unknown, phone: unknown, password: unknown) => {
      const owner = phoneOwner(dialling, phone);
      if (!codes.get(owner.id)?.verified) refuse(400, 'Veuillez d’abord vérifier votre numéro.');
      accounts.changePassword(owner, password);
      // Deleted only after the password has changed; a second call then finds no verified code and
      // gets 400.
      codes.delete(owner.id);
    },
  };
}
