// Brings the driver's records on the phone up to date with the back end.
import { User } from '../records/account';
import { isObject } from '../records/codec';
import type { JsonObject } from '../records/codec';
import { client } from './client';
import { change } from './store/keys';
import { remembered } from './store/remembered';

/** What the reply to a saved identity replaces in the stored account; it may lack all others, the token too. */
const identity = [
  ...(['adresse', 'workPlaceName', 'birthday', 'profession', 'apropos', 'firstname', 'lastname', 'email'] as const),
  ...(['tel', 'personneUrgence', 'contactUrgence', 'indicatifTel', 'indicatifContactTel'] as const),
  ...(['latitude', 'longitude', 'latWorkPlace', 'lngWorkPlace'] as const),
];

/** What a reply of "/me" replaces in the stored account: members of its "user" and of its "personne". */
interface Refreshed {
  user: readonly (keyof User)[];
  personne: readonly (keyof User)[];
  /** Of its "personne" too, but only where it has them: nobody loses their name. */
  told?: readonly (keyof User)[];
}
const account: Refreshed = {
  user: [
    'emailVerified',
    'telephoneVerified',
    'autoMotoVerified',
    'cniVerified',
    'permisVerified',
    'pictureVerified',
    'userCniCode',
    'userValidated',
    'ville',
  ],
  personne: ['latitude', 'longitude', 'workPlaceName', 'latWorkPlace', 'lngWorkPlace'],
};
/** The home shell takes over more when it opens. */
export const wholeAccount: Refreshed = {
  user: [...account.user, 'assuranceVerified'],
  personne: [
    ...account.personne,
    'adresse',
    'assureur',
    'typeAssurance',
    'assuredAt',
    'assuranceEndAt',
    'assuranceSrc',
  ],
  // Whoever has changed it on another phone would send the former back with the next change on this one.
  told: identity,
};

/** The account with these members of a reply in place of its own; one that the reply lacks is cleared. */
const replaced = (user: User, reply: JsonObject, names: readonly (keyof User)[]): User =>
  User.fromJson({ ...User.toJson(user), ...Object.fromEntries(names.map(name => [name, reply[name] ?? null])) });

const part = (reply: JsonObject, name: string): JsonObject => {
  const value = reply[name];
  if (!isObject(value)) throw new TypeError(`GET /me: "${name}" is not an object`);
  return value;
};

/** Refreshes the stored account from the back end and gives it; without one nothing is asked. */
export async function getUser(names: Refreshed = account): Promise<User | undefined> {
  const driver = await remembered.fetchUser();
  if (!driver) return undefined;
  const me = await client.getUserData();
  return change('user', user => {
    // They may have signed out meanwhile.
    if (!user || user.id !== driver.id) return undefined;
    const person = part(me, 'personne');
    const told = (names.told ?? []).filter(name => typeof person[name] === 'string' && person[name]);
    // What was changed here meanwhile is newer.
    const older = (all: readonly (keyof User)[]) => all.filter(name => user[name] === driver[name]);
    return replaced(replaced(user, part(me, 'user'), older(names.user)), person, older([...names.personne, ...told]));
  });
}

/** These only where it has them. */
const states = [
  ...(['emailVerified', 'telephoneVerified', 'autoMotoVerified', 'cniVerified'] as const),
  ...(['permisVerified', 'pictureVerified', 'userValidated'] as const),
];

/** Saves the driver's identity, and takes over what the platform makes of it. */
export async function updateUser(...given: Parameters<typeof client.updateUser>): Promise<void> {
  const [{ id }] = given;
  const reply = await client.updateUser(...given);
  const told = states.filter(name => typeof reply[name] === 'boolean');
  await change('user', user => (user?.id === Number(id) ? replaced(user, reply, [...identity, ...told]) : undefined));
}

const stays = (error: unknown) => console.warn(`A record of the driver stays as it was. ${String(error)}`);

/** Asks for a record of the signed-in driver and keeps it, unless they have signed out meanwhile. A failure leaves the old one. */
export async function refreshRecord<T>(
  ask: () => Promise<T>,
  save: (record: T) => Promise<void>,
  failed = stays,
): Promise<void> {
  try {
    const driver = await remembered.fetchUser();
    if (!driver) return;
    const record = await ask();
    if ((await remembered.fetchUser())?.id === driver.id) await save(record);
  } catch (error) {
    failed(error);
  }
}
