// The sign-in that the phone remembers: later on, the phone's own check of the driver stands in for the password.
import { remembered } from '../data/store/remembered';
import { fingerprint } from '../phone/fingerprint';

/** What protects the password; empty when the driver has refused it so far. */
interface Lock {
  /** Names the phone's key. */
  id?: number[];
  /** Seals passwords without a question; what opens them again is wrapped with the secret of the phone's key. */
  pair?: { seals: JsonWebKey; opens: number[]; iv: number[] } | undefined;
  /** The last check brought no password: the driver may have deleted the phone's key, or the phone has changed it. */
  isDoubted?: boolean;
}

const rsa = { name: 'RSA-OAEP', hash: 'SHA-256' };
const numbers = (data: ArrayBuffer | Uint8Array) => [...new Uint8Array(data)];
const bytes = (from: number[]) => new Uint8Array(from);
const wrapping = (secret: BufferSource) =>
  crypto.subtle.importKey('raw', secret, 'AES-GCM', false, ['wrapKey', 'unwrapKey']);

async function makePair(secret: BufferSource): Promise<Lock['pair']> {
  const { publicKey, privateKey } = await crypto.subtle.generateKey(
    { ...rsa, modulusLength: 2048, publicExponent: bytes([1, 0, 1]) },
    true,
    ['encrypt', 'decrypt'],
  );
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const opens = await crypto.subtle.wrapKey('pkcs8', privateKey, await wrapping(secret), { name: 'AES-GCM', iv });
  return { seals: await crypto.subtle.exportKey('jwk', publicKey), opens: numbers(opens), iv: numbers(iv) };
}

async function seal({ pair }: Lock, password: string): Promise<string> {
  // The store's own seal has to do: it lets nobody copy the password, but opens without a check.
  if (!pair) return password;
  const key = await crypto.subtle.importKey('jwk', pair.seals, rsa, false, ['encrypt']);
  return JSON.stringify(numbers(await crypto.subtle.encrypt(rsa, key, new TextEncoder().encode(password))));
}

async function open({ pair }: Lock, secret: BufferSource | undefined, sealed: string): Promise<string> {
  if (!pair) return sealed;
  if (!secret) throw new Error('The phone gave no secret');
  const aes = { name: 'AES-GCM', iv: bytes(pair.iv) };
  const wrapped = bytes(pair.opens);
  const key = await crypto.subtle.unwrapKey('pkcs8', wrapped, await wrapping(secret), aes, rsa, false, ['decrypt']);
  return new TextDecoder().decode(await crypto.subtle.decrypt(rsa, key, bytes(JSON.parse(sealed))));
}

function unreadable(error: unknown): undefined {
  console.warn('The remembered password does not open.', String(error));
}

async function readLock(): Promise<Lock | undefined> {
  const kept = await remembered.getKeyEnc();
  return kept ? JSON.parse(kept) : undefined;
}
async function keep(lock: Lock, password: string): Promise<void> {
  const sealed = await seal(lock, password);
  await remembered.setKeyEnc(JSON.stringify(lock));
  await remembered.setPassword(sealed);
}

/** Has the phone check the driver and make its key, which protects the password from then on. */
async function enrol(password: string): Promise<boolean> {
  const passed = await fingerprint.enrol();
  const lock: Lock = passed ? { id: numbers(passed.id), pair: passed.secret && (await makePair(passed.secret)) } : {};
  // The driver may have signed out meanwhile and wants nothing remembered.
  if ((await remembered.getPassword()) === password) await keep(lock, password);
  return passed !== undefined;
}

export const rememberedSignIn = {
  exists: async (): Promise<boolean> => (await remembered.getPassword()) !== '',

  /** Keeps a sign-in that has worked. At the first one the phone asks the driver, and nobody waits for the answer. */
  async remember(tel: string, indicatif: string, password: string): Promise<void> {
    await Promise.all([remembered.setTel(tel), remembered.setCodeContry(indicatif)]);
    const lock = await readLock();
    if (lock) return keep(lock.isDoubted ? {} : lock, password);
    await remembered.setPassword(password);
    const offer = async () => (await fingerprint.supported()) && enrol(password);
    offer().catch(error => console.warn('The phone makes no key for the next sign-in:', String(error)));
  },

  /** The password, once the phone has checked the driver; nothing when it did not let them pass. */
  async recall(): Promise<string | undefined> {
    const lock = await readLock();
    const kept = await remembered.getPassword();
    if (!lock?.id) return (await enrol(kept)) ? kept : undefined;
    const passed = await fingerprint.check(bytes(lock.id));
    const password = passed && (await open(lock, passed.secret, kept).catch(unreadable));
    await remembered.setKeyEnc(JSON.stringify({ ...lock, isDoubted: !password }));
    return password;
  },
};
