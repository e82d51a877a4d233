// A phone for tests: puts twins in the place of the abilities, which the test sets and reads.
import type { Place } from '../lib/distance';
import { backKey } from './back-key';
import { badge } from './badge';
import { cardVendor } from './card-vendor';
import type { CardState } from './card-vendor';
import { clipboard } from './clipboard';
import { clock } from './clock';
import { closing } from './closing';
import { connectivity } from './connectivity';
import { files } from './files';
import { fingerprint } from './fingerprint';
import { links } from './links';
import { listeners } from './listeners';
import { lock } from './lock';
import { notifications } from './notifications';
import type { Notice } from './notifications';
import { overlayWindow } from './overlay-window';
import { permissions } from './permissions';
import type { Allowed, Permission } from './permissions';
import { photos } from './photos';
import { ports } from './ports';
import { position, throttleByDistance } from './position';
import type { Fix } from './position';
import { push } from './push';
import type { PushMessage, Tap } from './service-worker';
import { screenPicture } from './screen-picture';
import { shareSheet } from './share-sheet';
import { simCountry } from './sim-country';
import { sound } from './sound';
import type { SoundName } from './sound';
import { preferences, secureStore } from './store';
import type { Store } from './store';
import { vibration } from './vibration';
import { visibility } from './visibility';
import { voice } from './voice';
import { wakeLock } from './wake-lock';
import { work } from './work';

export type SimulatedPhone = ReturnType<typeof simulatePhone>;
/** What is left out is that of a phone lying still. */
export type SomeFix = Place & Partial<Fix>;

export const completeFix = (fix: SomeFix): Fix => ({
  accuracy: 5,
  altitude: 0,
  heading: 0,
  headingAccuracy: 0,
  speed: 0,
  time: clock.now(),
  ...fix,
});

function memoryStore(): Store {
  const values = new Map<string, unknown>();
  const written = listeners<string>();
  // Cloned, so that it refuses what the phone's own store refuses, and nobody changes what is kept.
  const read = <T>(key: string) => structuredClone(values.get(key)) as T | undefined;
  const write = (key: string, value: unknown) => {
    values.set(key, structuredClone(value));
    queueMicrotask(() => written.tell(key));
  };
  return {
    get: async key => read(key),
    set: async (key, value) => write(key, value),
    remove: async key => write(key, undefined),
    async update<T>(key: string, change: (old: T | undefined) => T) {
      const value = change(read(key));
      write(key, value);
      return value;
    },
    lasts: () => true,
    watch: written.watch,
  };
}

function memoryFiles(open: (file: File) => void): typeof files {
  const all = new Map<string, Blob>();
  return {
    read: async name => all.get(name),
    write: async (name, file) => void all.set(name, file),
    remove: async name => void all.delete(name),
    clear: async () => all.clear(),
    async keepNewest(count, beginnings) {
      const isWanted = (name: string) => beginnings.some(beginning => name.startsWith(beginning));
      for (const name of [...all.keys()].slice(0, -count)) if (!isWanted(name)) all.delete(name);
    },
    open,
  };
}

/** A clock that stands until the test lets time pass: the answer does. */
function standingClock() {
  let now = Date.now();
  const timers = new Set<{ at: number; ms?: number; call: () => void }>();
  const add = (timer: { at: number; ms?: number; call: () => void }) => {
    timers.add(timer);
    return () => void timers.delete(timer);
  };
  Object.assign(clock, {
    now: () => now,
    every: (ms, call) => add({ at: now + ms, ms: Math.max(ms, 1), call }),
    after: (ms, call) => add({ at: now + ms, call }),
  } satisfies typeof clock);

  /** Everything goes on that waits for no timer. */
  const settle = () => new Promise(done => setTimeout(done));

  /** Lets time pass: each timer is called at its moment, and what it starts settles before the next one. */
  return async function tick(ms: number): Promise<void> {
    const end = now + ms;
    await settle();
    for (;;) {
      const [next] = [...timers].filter(timer => timer.at <= end).sort((a, b) => a.at - b.at);
      if (!next) break;
      now = next.at;
      if (next.ms) next.at += next.ms;
      else timers.delete(next);
      next.call();
      await settle();
    }
    now = end;
  };
}

/** A phone in the driver's hand, with a network, everything allowed, and no position yet. */
export function simulatePhone() {
  const tick = standingClock();
  Object.assign(preferences, memoryStore());
  Object.assign(secureStore, memoryStore());

  const said = listeners<[name: string, message: unknown]>();
  Object.assign(ports, {
    send: (name, message) => said.tell([name, structuredClone(message)]),
    listen: <T>(name: string, listener: (message: T) => void) =>
      said.watch(([to, message]) => to === name && listener(message as T)),
  } satisfies typeof ports);

  const allowed = new Map<Permission, Allowed>();
  const permitted = listeners<[Permission, Allowed]>();
  const query = (name: Permission) => allowed.get(name) ?? 'granted';
  Object.assign(permissions, {
    query: async name => query(name),
    async ask(name) {
      if (query(name) === 'prompt') phone.permit(name, phone.answer);
      return query(name);
    },
    watch: (name, listener) => permitted.watch(([changed, now]) => changed === name && listener(now)),
    settings: () => 'phone',
  } satisfies typeof permissions);

  let visible = true;
  const shown = listeners<boolean>();
  Object.assign(visibility, { visible: () => visible, watch: shown.watch } satisfies typeof visibility);

  const closed = listeners<void>();
  Object.assign(closing, { watch: closed.watch, send() {} } satisfies typeof closing);

  let online = true;
  const connected = listeners<boolean>();
  Object.assign(connectivity, { online: () => online, watch: connected.watch } satisfies typeof connectivity);

  let fix: Fix | undefined;
  const moved = listeners<Fix>();
  const isLocated = () =>
    query('position') === 'granted' && ['granted', 'unavailable'].includes(query('positionService'));
  const known = () => (visible && isLocated() ? fix : undefined);
  const tellPosition = () => known() && moved.tell(known()!);
  Object.assign(position, {
    current: position.current,
    watch(listener, { metres = 0, onDenied } = {}) {
      const tell = throttleByDistance(metres, listener);
      const stop = moved.watch(tell);
      const first = known();
      // As on a phone, the first answer comes after the call, and a use asks for what may still be asked.
      queueMicrotask(() => {
        if (query('position') === 'prompt') phone.permit('position', phone.answer);
        else if (first && first === known()) tell(first);
        if (query('position') !== 'granted') onDenied?.();
      });
      return stop;
    },
  } satisfies typeof position);

  const tapped = listeners<Tap>();
  Object.assign(notifications, {
    async show(notice) {
      if (query('notifications') !== 'granted') throw new TypeError('No notification permission has been granted');
      phone.notices = phone.notices.filter(({ tag }) => tag === undefined || tag !== notice.tag).concat(notice);
    },
    shows: async tag => phone.notices.some(notice => notice.tag === tag),
    async clear(tag) {
      phone.notices = phone.notices.filter(notice => notice.tag !== tag);
    },
    async clearAll() {
      phone.notices = [];
    },
    onTap: tapped.watch,
  } satisfies typeof notifications);

  const pushed = listeners<PushMessage>();
  Object.assign(push, {
    token: async () => phone.pushToken,
    end: () => void (phone.pushToken &&= `${phone.pushToken}, new`),
    listen: pushed.watch,
  } satisfies typeof push);
  Object.assign(badge, { show: async count => void (phone.badge = count) } satisfies typeof badge);
  Object.assign(
    files,
    memoryFiles(file => void phone.documents.push(file)),
  );
  Object.assign(screenPicture, {
    take: async () => new Blob(['screen']),
    draw: async (picture, lines) => new Blob([picture, JSON.stringify(lines)]),
    standIn: () => () => {},
  } satisfies typeof screenPicture);
  Object.assign(photos, {
    choose: async () => phone.photo,
    read: async photo => photo,
    shrink: async photo => photo.slice(0, photo.size / 4, 'image/jpeg'),
  } satisfies typeof photos);
  Object.assign(links, { open: address => void phone.links.push(address) } satisfies typeof links);
  Object.assign(clipboard, { copy: async text => void phone.copied.push(text) } satisfies typeof clipboard);
  Object.assign(shareSheet, {
    async open(text) {
      if (phone.canShare) phone.shared.push(text);
      return phone.canShare;
    },
  } satisfies typeof shareSheet);
  Object.assign(simCountry, { code: async () => phone.simCountry } satisfies typeof simCountry);
  Object.assign(wakeLock, {
    hold() {
      phone.awake++;
      return () => void phone.awake--;
    },
  } satisfies typeof wakeLock);

  Object.assign(sound, {
    allowed: () => true,
    watch: () => () => {},
    async unlock() {},
    loop(name) {
      const playing = { name };
      phone.sounds.push(playing);
      return () => void (phone.sounds = phone.sounds.filter(other => other !== playing));
    },
    play: async name => void phone.played.push(name),
  } satisfies typeof sound);
  Object.assign(vibration, { start: pattern => void phone.vibrations.push(pattern) } satisfies typeof vibration);
  Object.assign(overlayWindow, {
    show: (...lines) => void (phone.overlay = lines),
    hide: () => void (phone.overlay = undefined),
  } satisfies typeof overlayWindow);

  Object.assign(work, {
    canGoOn: true,
    goOn: (...lines) => void (phone.work = lines),
    rest: () => void (phone.work = undefined),
    lookOut() {},
    looked() {},
  } satisfies typeof work);

  const left = listeners<string>();
  Object.assign(voice, {
    isThere: () => true,
    prepare() {},
    async join(channel) {
      const { channel: before } = phone;
      phone.channel = undefined;
      if (before) left.tell(before);
      if (!online) throw new Error('The network lets no voice through');
      phone.channel = channel;
      phone.muted = false;
    },
    leave(channel) {
      if (phone.channel === channel) phone.channel = undefined;
    },
    mute: muted => void (phone.muted = muted),
    canChooseSpeaker: async () => true,
    async setSpeaker(on) {
      phone.loud = on;
    },
    onEnd: left.watch,
  } satisfies typeof voice);

  /** The phone asks for the driver's finger. */
  const touch = async () => {
    phone.touches++;
    return phone.finger === 'passes' ? { id: new ArrayBuffer(16), secret: phone.secret } : undefined;
  };
  Object.assign(fingerprint, {
    supported: async () => phone.finger !== 'none',
    enrol: touch,
    check: touch,
  } satisfies typeof fingerprint);

  const busy = new Set<string>();
  Object.assign(lock, {
    async alone(name, work) {
      if (busy.has(name)) return undefined;
      busy.add(name);
      return work().finally(() => busy.delete(name));
    },
  } satisfies typeof lock);
  Object.assign(cardVendor, {
    async load() {
      if (!phone.card.isThere) throw new Error('The library for card payments does not come');
    },
    amount: async () => 1050,
    end: async () => phone.card.state,
    open(_box, _secret, _language, { ready }) {
      ready();
      return { pay: async () => ({ state: phone.card.state }), close() {} };
    },
  } satisfies typeof cardVendor);

  let onBack = () => false;
  Object.assign(backKey, {
    start: handler => void (onBack = handler),
    stay() {},
    retake() {},
    leave: () => void (phone.left = true),
  } satisfies typeof backKey);

  const phone = {
    tick,

    // What the app did with the phone
    badge: 0,
    notices: [] as Notice[],
    links: [] as string[],
    copied: [] as string[],
    /** Those handed to the share sheet. */
    shared: [] as string[],
    /** Those that go on until they are stopped, and those played once. */
    sounds: [] as { name: SoundName }[],
    played: [] as SoundName[],
    vibrations: [] as number[][],
    /** The two lines of the window above other apps. */
    overlay: undefined as [title: string, line: string] | undefined,
    /** What the phone shows while it keeps the app at work. */
    work: undefined as [title: string, text: string] | undefined,
    /** Those handed to the phone's viewer. */
    documents: [] as File[],
    /** The channel in which the driver talks. */
    channel: undefined as string | undefined,
    muted: false,
    loud: false,
    /** How many keep the screen on. */
    awake: 0,
    /** The app has closed itself. */
    left: false,
    /** How often the phone has asked for the driver's finger. */
    touches: 0,

    // What the phone is like
    /** Whether the card vendor can be reached, and what it says of every payment. */
    card: { isThere: true, state: 'paid' as CardState },
    /** The photo that the driver takes or chooses. */
    photo: undefined as Blob | undefined,
    canShare: true,
    simCountry: undefined as string | undefined,
    pushToken: 'simulated' as string | undefined,
    /** What comes of it when the phone asks for the driver's finger; "none" cannot ask. */
    finger: 'passes' as 'passes' | 'refused' | 'none',
    /** What a passed check gives out; some phones have nothing. */
    secret: new ArrayBuffer(32) as ArrayBuffer | undefined,
    /** What the driver answers when asked for a permission. */
    answer: 'granted' as Allowed,

    permit(name: Permission, now: Allowed) {
      allowed.set(name, now);
      permitted.tell([name, now]);
      if (name === 'position' || name === 'positionService') tellPosition();
    },
    setVisible(now: boolean) {
      visible = now;
      shown.tell(now);
      tellPosition();
    },
    setOnline(now: boolean) {
      online = now;
      connected.tell(now);
    },
    moveTo(place: SomeFix) {
      fix = completeFix(place);
      tellPosition();
    },
    /** One place a second, the first at once. */
    follow([next, ...rest]: SomeFix[]) {
      if (!next) return;
      phone.moveTo(next);
      clock.after(1000, () => phone.follow(rest));
    },

    // What the driver and the platform do
    push: pushed.tell,
    /** Touches a notification, or one of its buttons. */
    tap(notice: Notice, action = '') {
      phone.notices = phone.notices.filter(shown => shown !== notice);
      tapped.tell({ route: notice.route ?? '/', action, data: notice.data });
    },
    /** Reloads the app, or closes it. */
    close: () => closed.tell(),
    /** Presses the back key; false when the next press may leave the app. */
    back: () => onBack(),
  };
  return phone;
}
