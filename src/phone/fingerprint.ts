// The phone's own check of its driver: a finger, a face or the phone's code, whichever the phone accepts.

/** What a passed check gives. */
interface Passed {
  /** Names the key that the phone keeps for the app. */
  id: ArrayBuffer;
  /** Always the same for one key, and given out after a check only; some phones have none. */
  secret: BufferSource | undefined;
}

interface Fingerprint {
  supported(): Promise<boolean>;
  /** Has the phone make a key, in the place of an older one. Nothing when the driver refuses. */
  enrol(): Promise<Passed | undefined>;
  /** Nothing when the driver refuses, fails or cancels. */
  check(id: BufferSource): Promise<Passed | undefined>;
}

const bytes = (text: string) => new TextEncoder().encode(text);
const name = 'Kavindo';
/** The phone keeps one key for each user of an app, and this app has one on each phone. */
const user = { id: bytes('driver'), name, displayName: name };
const extensions = { prf: { eval: { first: bytes('remembered-password/1') } } };
// No server looks at the answer, so the question need not be one that only it knows.
const challenge = () => crypto.getRandomValues(new Uint8Array(32));

/** The browser says the same for a refusal, a wrong finger and a question left open. */
async function unlessRefused(answer: Promise<Credential | null>): Promise<PublicKeyCredential | undefined> {
  try {
    return (await answer) as PublicKeyCredential;
  } catch (error) {
    if ((error as DOMException).name === 'NotAllowedError') return undefined;
    throw error;
  }
}

const read = (key: PublicKeyCredential): Passed => ({
  id: key.rawId,
  secret: key.getClientExtensionResults().prf?.results?.first,
});

export const fingerprint: Fingerprint = {
  supported: async () =>
    'PublicKeyCredential' in globalThis && PublicKeyCredential.isUserVerifyingPlatformAuthenticatorAvailable(),

  async enrol() {
    const publicKey: PublicKeyCredentialCreationOptions = {
      challenge: challenge(),
      rp: { name },
      user,
      pubKeyCredParams: [-7, -257].map(alg => ({ type: 'public-key', alg })),
      authenticatorSelection: {
        authenticatorAttachment: 'platform',
        residentKey: 'preferred',
        userVerification: 'required',
      },
      extensions,
    };
    const made = await unlessRefused(navigator.credentials.create({ publicKey }));
    if (!made) return undefined;
    const passed = read(made);
    // Some phones tell the secret only when the key is used.
    const isLate = !passed.secret && made.getClientExtensionResults().prf?.enabled;
    return (isLate && (await fingerprint.check(passed.id))) || passed;
  },

  async check(id) {
    const publicKey: PublicKeyCredentialRequestOptions = {
      challenge: challenge(),
      userVerification: 'required',
      allowCredentials: [{ type: 'public-key', id, transports: ['internal'] }],
      extensions,
    };
    const used = await unlessRefused(navigator.credentials.get({ publicKey }));
    return used && read(used);
  },
};
