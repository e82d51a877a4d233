// The phone's own abilities, where the app runs in its Android package: they take the place of the browser's.
import { backKey } from './back-key';
import { badge } from './badge';
import { files } from './files';
import { fingerprint } from './fingerprint';
import { checkedAddress, links } from './links';
import { listeners } from './listeners';
import { lockScreen } from './lock-screen';
import { notifications, tellTap } from './notifications';
import { overlayWindow } from './overlay-window';
import { permissions } from './permissions';
import type { Allowed } from './permissions';
import { position, throttleByDistance } from './position';
import type { Fix } from './position';
import { push } from './push';
import type { Tap } from './service-worker';
import { shareSheet } from './share-sheet';
import { simCountry } from './sim-country';
import { sound } from './sound';
import type { SoundName } from './sound';
import { vibration } from './vibration';
import { visibility } from './visibility';
import { wakeLock } from './wake-lock';
import { work } from './work';

/** What the package tells unasked. */
interface News {
  position: Omit<Fix, 'heading' | 'headingAccuracy'> & { heading?: number; headingAccuracy?: number };
  /** The driver has switched the phone's location off. */
  lost: null;
  visible: boolean;
  tap: Tap;
  back: null;
}
type Told = { id: number; value?: unknown } | { name: keyof News; value?: unknown };

/** What the package has put into the page (`Page.java`). */
interface Door {
  /** Sends the page a port, together with the mark; tells whether the driver sees the page. */
  open(mark: string): boolean;
}

/** These must be heard in any case. */
const LOUD: SoundName[] = ['ring', 'attention_radar', 'attention_demarre'];

function base64(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).split(',', 2)[1]!);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

/** Opens the door and gives the way of asking the package; `hear` gets its news. */
function connect(hear: { [name in keyof News]: (value: News[name]) => void }) {
  const { androidPackage } = globalThis as unknown as { androidPackage: Door };
  const waiting = new Map<number, (value: never) => void>();
  let last = 0;

  // A page in a frame could send one too, and knows no mark.
  const mark = crypto.randomUUID();
  const port = new Promise<MessagePort>(done => {
    addEventListener('message', ({ data, ports: [port] }) => data === mark && port && done(port));
  });
  void port.then(port => {
    port.onmessage = ({ data }) => {
      const told: Told = JSON.parse(data);
      // A newer package may tell more than this page knows.
      if ('name' in told) return hear[told.name]?.(told.value as never);
      waiting.get(told.id)?.((told.value ?? null) as never);
      waiting.delete(told.id);
    };
    // The package speaks only where it was spoken to.
    port.postMessage('{"id":0,"name":"hello"}');
  });

  return {
    isVisible: androidPackage.open(mark),
    /** Nothing comes back for what an older package does not know. */
    async call<T>(name: string, value: unknown = null): Promise<T | null> {
      const id = ++last;
      const answer = new Promise<T | null>(done => waiting.set(id, done));
      (await port).postMessage(JSON.stringify({ id, name, value }));
      return answer;
    },
  };
}

export function connectAndroid(): void {
  const followers = new Set<(fix: Fix) => void>();
  const shown = listeners<boolean>();
  let direction = { heading: 0, headingAccuracy: 0 };
  let newest: Fix | undefined;
  let onBack = () => false;

  const { call, isVisible } = connect({
    position({ heading, headingAccuracy = 0, ...found }) {
      // Standing still, the last one stays.
      if (heading !== undefined) direction = { heading, headingAccuracy };
      newest = { ...found, ...direction };
      for (const tell of followers) tell(newest);
    },
    lost: () => void (newest = undefined),
    visible(now) {
      if (now === visible) return;
      // An hour may have passed.
      newest = undefined;
      visible = now;
      shown.tell(now);
    },
    tap: tellTap,
    back: () => onBack() || backKey.leave(),
  });
  let visible = isVisible;

  Object.assign(visibility, { visible: () => visible, watch: shown.watch } satisfies typeof visibility);

  Object.assign(work, {
    canGoOn: true,
    goOn: (title, text) => void call('work', { title, text }),
    rest: () => void call('work'),
    lookOut: isWanted => void call('lookOut', isWanted),
    looked: () => void call('looked'),
  } satisfies typeof work);

  Object.assign(position, {
    current: position.current,
    watch(listener, { metres = 0, onDenied } = {}) {
      const tell = throttleByDistance(metres, listener);
      followers.add(tell);
      // Without satellites the phone may tell nothing new for long.
      queueMicrotask(() => newest && followers.has(tell) && tell(newest));
      void call<boolean>('follow', true).then(isAllowed => isAllowed || onDenied?.());
      return () => {
        if (!followers.delete(tell) || followers.size > 0) return;
        newest = undefined;
        void call('follow', false);
      };
    },
  } satisfies typeof position);

  Object.assign(permissions, {
    query: async name => (await call<Allowed>('query', name)) ?? 'unavailable',
    ask: async name => (await call<Allowed>('ask', name)) ?? 'unavailable',
    // The driver changes them in the phone's settings, and comes back from there.
    watch: (name, listener) =>
      visibility.watch(visible => visible && void permissions.query(name).then(allowed => listener(allowed))),
    settings: () => 'phone',
  } satisfies typeof permissions);

  Object.assign(notifications, {
    async show({ title, body, tag = crypto.randomUUID(), route = '/', data, actions, stays, quiet }) {
      // That of the work stands there instead.
      if (!quiet) await call('notify', { title, body, tag, route, data, actions, calls: stays });
    },
    shows: async tag => (await call<boolean>('shows', tag)) ?? false,
    clear: async tag => void (await call('clear', tag)),
    clearAll: async () => void (await call('clear')),
    onTap: notifications.onTap,
  } satisfies typeof notifications);
  // The browser in the package gets none.
  Object.assign(push, { token: async () => undefined, end() {}, listen: push.listen } satisfies typeof push);

  Object.assign(overlayWindow, {
    show: (...lines) => void call('bubble', lines),
    hide: () => void call('bubble'),
  } satisfies typeof overlayWindow);

  const { loop, play } = sound;
  const raise = (name: SoundName) => void (LOUD.includes(name) && call('loud'));
  sound.loop = name => (raise(name), loop(name));
  sound.play = (name, signal) => (raise(name), play(name, signal));
  vibration.start = pattern => void call('vibrate', pattern);

  /** What the phone does as long as anybody wants it. */
  const held = (name: string) => {
    const holders = new Set<object>();
    return () => {
      const holder = {};
      holders.add(holder);
      void call(name, true);
      return () => {
        if (holders.delete(holder) && holders.size === 0) void call(name, false);
      };
    };
  };
  wakeLock.hold = held('stayOn');
  Object.assign(lockScreen, {
    cover: held('coverLock'),
    unlock: async () => void (await call('unlock')),
  } satisfies typeof lockScreen);

  const check = async (isNew: boolean) => {
    const secret = await call<string>('check', isNew);
    return secret
      ? { id: new Uint8Array([1]).buffer, secret: Uint8Array.from(atob(secret), letter => letter.charCodeAt(0)) }
      : undefined;
  };
  Object.assign(fingerprint, {
    supported: async () => (await call<boolean>('hasLock')) ?? false,
    enrol: () => check(true),
    check: () => check(false),
  } satisfies typeof fingerprint);

  Object.assign(backKey, {
    start: handler => void (onBack = handler),
    stay() {},
    retake() {},
    leave: () => void call('leave'),
  } satisfies typeof backKey);

  badge.show = async count => void (await call('badge', count));
  simCountry.code = async () => (await call<string>('country'))?.toUpperCase() || undefined;
  links.open = address => void call('open', checkedAddress(address).href);
  shareSheet.open = async text => (await call<boolean>('share', text)) ?? false;
  files.open = file => void base64(file).then(data => call('document', { name: file.name, type: file.type, data }));
}
