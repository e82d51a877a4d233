// What the facade keeps on the phone: the session's records and flags, recent places, remembered sign-in values.
import type { User } from '../../records/account';
import type { DemandeCourse } from '../../records/ride';
import { change, lasts, read, remove, write } from './keys';
import type { CardPayment, EndedRide, Key } from './keys';

const sessionKeys = [
  'logged_in',
  'user',
  'permis',
  'preferences',
  'auto',
  'stats',
  'memory_search_result',
  'bot_message',
  'alert_fraud',
  'memory_search_result_arriver',
  'check_if_online',
  'current_ride',
  'own_calls',
  'known_notifications',
  'money_awaited',
] satisfies Key[];
/** What the driver has written, and nobody has yet. */
const wordKeys = ['unsent_messages', 'typed', 'waits_for'] satisfies Key[];
const signInKeys = ['tel_driver', 'codeContry_driver', 'pwd_driver', 'keyEnc_driver'] satisfies Key[];

/** Tries every key, also after one that fails; tells whether all are gone. */
async function removeAll(keys: Key[]): Promise<boolean> {
  const results = await Promise.allSettled(keys.map(remove));
  const left = keys.filter((_, index) => results[index]!.status === 'rejected');
  if (left.length) console.warn(`Could not remove from the phone: ${left.join(', ')}`);
  return !left.length;
}

/** What the platform answers after a sign-out must not wait here for the next driver. */
const keep =
  <K extends 'auto' | 'permis' | 'preferences'>(key: K) =>
  async (record: Parameters<typeof write<K>>[1]): Promise<void> => {
    if (await read('user')) await write(key, record);
  };

export const remembered = {
  fetchUser: () => read('user'),
  saveUserData: (user: User) => write('user', user),
  /** Changes some of the account's fields, while the home shell may change others. */
  changeUser: (fields: Partial<User>) => change('user', user => user && { ...user, ...fields }),
  fetchUserAuto: () => read('auto'),
  saveUserAuto: keep('auto'),
  fetchPermisLocal: () => read('permis'),
  saveUserPermis: keep('permis'),
  fetchUserPrefs: () => read('preferences'),
  saveUserPrefs: keep('preferences'),
  fetchCurrentRide: () => read('current_ride'),
  saveCurrentRide: (ride: DemandeCourse | undefined) => (ride ? write('current_ride', ride) : remove('current_ride')),
  getEndedRides: async () => (await read('ended_rides')) ?? [],
  changeEndedRides: (next: (rides: EndedRide[]) => EndedRide[] | undefined) =>
    change('ended_rides', (rides = []) => next(rides)),
  getCardPayments: async () => (await read('card_payments')) ?? [],
  changeCardPayments: (next: (payments: CardPayment[]) => CardPayment[]) =>
    change('card_payments', (payments = []) => next(payments)),
  /** Whether they will be there after the phone has closed the app. */
  keepsCardPayments: () => lasts('card_payments'),
  /** The account kind of the travel preferences. */
  async getCurrentUserType() {
    const preferences = await read('preferences');
    return preferences ? preferences.userType : 'moto';
  },

  isLoggedIn: async () => (await read('logged_in')) ?? false,
  logUser: () => write('logged_in', true),
  appLaunched: async () => (await read('already_launched')) ?? false,
  setAppLaunched: () => write('already_launched', true),
  getOnlineStatus: async () => (await read('check_if_online')) ?? false,
  setOnlineStatus: (online: boolean) => write('check_if_online', online),
  getCurrentAccount: async () => (await read('currentAccount')) ?? 'passager',
  setCurrentAccount: () => write('currentAccount', 'conducteur'),
  getPlayAudio: async () => (await read('playAudio')) ?? false,
  savePlayAudio: (playing: boolean) => write('playAudio', playing),
  getPlaySound: async () => (await read('play_sound')) ?? false,
  setPlaySound: (given: boolean) => write('play_sound', given),
  getIsLocationPermissionAccepted: async () => (await read('is_location_permission_accepted')) ?? false,
  setIsLocationPermissionAccepted: () => write('is_location_permission_accepted', true),
  getCodeParrainageUi: () => read('code_parrainage_ui'),
  setCodeParrainageUi: () => write('code_parrainage_ui', true),
  resetCodeParrainageUi: () => remove('code_parrainage_ui'),
  clearNotifDocId: () => remove('notifDocId'),

  getMemorySearchResult: async () => (await read('memory_search_result')) ?? [],
  setMemorySearchResult: (places: string[]) => write('memory_search_result', places),
  getMemoryArriverSearchResult: async () => (await read('memory_search_result_arriver')) ?? [],
  setMemoryArriverSearchResult: (places: string[]) => write('memory_search_result_arriver', places),

  fetchTyped: async (form: string) => (await read('typed'))?.[form] ?? {},
  /** Without a text there is nothing to be kept. */
  saveTyped: (form: string, texts: Record<string, string>) =>
    change('typed', (all = {}) => {
      const { [form]: _, ...others } = all;
      return Object.keys(texts).length ? { ...others, [form]: texts } : others;
    }),

  getTel: async () => (await read('tel_driver')) ?? '',
  setTel: (tel: string) => write('tel_driver', tel),
  getCodeContry: async () => (await read('codeContry_driver')) ?? '',
  setCodeContry: (code: string) => write('codeContry_driver', code),
  getPassword: async () => (await read('pwd_driver')) ?? '',
  setPassword: (password: string) => write('pwd_driver', password),
  getKeyEnc: async () => (await read('keyEnc_driver')) ?? '',
  setKeyEnc: (key: string) => write('keyEnc_driver', key),

  /** Removes what belongs to the signed-in driver; tells whether all of it is gone. */
  logOutUser: () => removeAll([...sessionKeys, ...wordKeys]),
  /** The same for a driver who has not chosen to go: their words wait for them. */
  async turnOutUser(id: number): Promise<boolean> {
    // A full phone forgets them at the next sign-in.
    await write('waits_for', id).catch(console.warn);
    return removeAll(sessionKeys);
  },
  whoseWordsWait: () => read('waits_for'),
  /** Removes what the next sign-in by fingerprint would need. */
  forgetSignIn: () => removeAll(signInKeys),
};
