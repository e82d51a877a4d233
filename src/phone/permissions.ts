// What the driver allows the app, one name for each thing the platform asks of a driver's phone.

export type Permission =
  | 'position'
  | 'positionService'
  | 'notifications'
  | 'microphone'
  | 'overlay'
  /** The switch of their own that some makers put before it. */
  | 'vendorOverlay'
  | 'battery';

/**
 * "prompt": may still be asked. "denied": only the phone's settings help now.
 * "unavailable": this phone has no such thing to allow, which must not keep the driver outside.
 */
export type Allowed = 'granted' | 'prompt' | 'denied' | 'unavailable';

interface Permissions {
  query(name: Permission): Promise<Allowed>;
  /** Asks when the driver may still be asked; call it from a tap. */
  ask(name: Permission): Promise<Allowed>;
  watch(name: Permission, listener: (allowed: Allowed) => void): () => void;
  /** Where a refusal is taken back; "nowhere" in the window of another app, which never lets ours notify anybody. */
  settings(): 'phone' | 'browser' | 'nowhere';
}

/** The browser knows these; it has no say over the others. */
const known: Partial<Record<Permission, PermissionName>> = {
  position: 'geolocation',
  notifications: 'notifications',
  microphone: 'microphone',
};

/** The browser asks when the ability is used. */
const uses: Partial<Record<Permission, () => Promise<unknown>>> = {
  position: () =>
    new Promise(done => {
      navigator.geolocation.getCurrentPosition(done, done, { maximumAge: Infinity });
    }),
  notifications: async () => Notification.requestPermission(),
  async microphone() {
    const sound = await navigator.mediaDevices.getUserMedia({ audio: true });
    for (const track of sound.getTracks()) track.stop();
  },
};

async function status(name: Permission): Promise<PermissionStatus | undefined> {
  const browserName = known[name];
  // The window of another app may not tell.
  const tells = isSecureContext && 'permissions' in navigator;
  return browserName && tells ? navigator.permissions.query({ name: browserName }) : undefined;
}

async function query(name: Permission): Promise<Allowed> {
  const state = (await status(name))?.state ?? 'unavailable';
  if (name !== 'microphone' || state !== 'prompt') return state;
  const devices = await navigator.mediaDevices.enumerateDevices();
  return devices.some(device => device.kind === 'audioinput') ? state : 'unavailable';
}

function watch(name: Permission, listener: (allowed: Allowed) => void): () => void {
  const stop = new AbortController();
  void status(name).then(found =>
    found?.addEventListener('change', () => listener(found.state), { signal: stop.signal }),
  );
  return () => stop.abort();
}

export const permissions: Permissions = {
  query,
  async ask(name) {
    const before = await query(name);
    if (before !== 'prompt') return before;
    // A first position may take a minute longer than the driver's answer.
    let stop = () => {};
    const answered = new Promise(done => (stop = watch(name, done)));
    // A refusal makes the use fail: the new state tells it.
    await Promise.race([uses[name]?.().catch(() => undefined), answered]);
    stop();
    return query(name);
  },
  watch,
  settings() {
    if (!('Notification' in globalThis)) return 'nowhere';
    return matchMedia('(hover: hover) and (pointer: fine)').matches ? 'browser' : 'phone';
  },
};

/** The phone looks for no position, whoever asks. */
export async function isLocationOff(): Promise<boolean> {
  const service = await permissions.query('positionService');
  return service !== 'granted' && service !== 'unavailable';
}
