// Where the phone is. The browser tells it only while the app is visible; on return a watch goes on by itself.
import { metresBetween } from '../lib/distance';
import type { Place } from '../lib/distance';
import { clock } from './clock';
import { permissions } from './permissions';
import { visibility } from './visibility';

export interface Fix extends Place {
  accuracy: number;
  /** Metres above the sea; 0 where the phone does not tell it. */
  altitude: number;
  /** Degrees from north; standing still, the phone keeps the last one. */
  heading: number;
  /** Degrees; 0 where the phone does not tell it. */
  headingAccuracy: number;
  speed: number;
  time: number;
}

export class PositionFailure extends Error {
  readonly reason: 'denied' | 'late';
  constructor(reason: 'denied' | 'late') {
    super(reason === 'denied' ? 'Location permissions are denied' : 'The phone does not find its position');
    this.reason = reason;
  }
}

export interface WatchOptions {
  /** Tells a fix only this far from the last one told. */
  metres?: number;
  /** The driver does not allow it; the watch goes on as soon as they do. */
  onDenied?: () => void;
}

export interface Position {
  /**
   * The next fix; fails with a `PositionFailure`. `asks` is whether a driver who has put the phone's question away hears it again:
   * only for a tap that needs the position, since browsers take the third time for a refusal.
   */
  current(timeout?: number, asks?: boolean): Promise<Fix>;
  watch(listener: (fix: Fix) => void, options?: WatchOptions): () => void;
}

/** Lets through only the fixes that lie far enough from the last one let through. */
export function throttleByDistance(metres: number, listener: (fix: Fix) => void): (fix: Fix) => void {
  let last: Fix | undefined;
  return fix => {
    if (last && metresBetween(last, fix) < metres) return;
    last = fix;
    listener(fix);
  };
}

/** How often a refused watch looks whether it may go on, in ms. */
const AGAIN = 2000;

interface Watcher {
  tell(fix: Fix): void;
  onDenied?: (() => void) | undefined;
}

// One watch of the browser serves them all: beside another, a new one hears nothing until the phone moves.
const watchers = new Set<Watcher>();
let browserWatch: number | undefined;
let last: Fix | undefined;
let denied = false;
let stopLooking = () => {};
let heading = 0;
let unfollow: (() => void)[] = [];

function read({ coords, timestamp }: GeolocationPosition): Fix {
  if (Number.isFinite(coords.heading)) heading = coords.heading!;
  return {
    latitude: coords.latitude,
    longitude: coords.longitude,
    accuracy: coords.accuracy,
    altitude: coords.altitude ?? 0,
    heading,
    headingAccuracy: 0,
    speed: coords.speed ?? 0,
    time: timestamp,
  };
}

function stopBrowser() {
  if (browserWatch !== undefined) navigator.geolocation.clearWatch(browserWatch);
  stopLooking();
  last = undefined;
  denied = false;
}

function startBrowser() {
  stopBrowser();
  browserWatch = navigator.geolocation.watchPosition(
    found => {
      const fix = (last = read(found));
      for (const watcher of watchers) watcher.tell(fix);
    },
    error => {
      last = undefined;
      // "Unavailable" passes: the watch goes on.
      if (error.code !== error.PERMISSION_DENIED) return;
      denied = true;
      stopLooking();
      stopLooking = clock.every(AGAIN, startIfAllowed);
      for (const watcher of watchers) watcher.onDenied?.();
    },
    { enableHighAccuracy: true, maximumAge: 0 },
  );
}

/** A phone whose location is off refuses too, and does not tell when the driver has switched it on. */
async function startIfAllowed() {
  if ((await permissions.query('position')) === 'granted' && denied) startBrowser();
}

function add(watcher: Watcher) {
  watchers.add(watcher);
  if (watchers.size === 1) {
    startBrowser();
    unfollow = [
      permissions.watch('position', startBrowser),
      // What was known before the app was hidden is old.
      visibility.watch(visible => visible && !denied && startBrowser()),
    ];
    return;
  }
  const known = last;
  queueMicrotask(() => {
    if (denied) watcher.onDenied?.();
    else if (known && known === last) watcher.tell(known);
  });
}

function remove(watcher: Watcher) {
  if (!watchers.delete(watcher) || watchers.size > 0) return;
  for (const stop of unfollow) stop();
  stopBrowser();
}

export const position: Position = {
  async current(timeout = 15_000, asks = true) {
    // A watch under way does not hear that the location was switched off, and asks the driver no second time.
    const isWatched = watchers.size > 0;
    if (isWatched && (denied ? asks : (await permissions.query('position')) !== 'granted')) startBrowser();
    return new Promise((resolve, reject) => {
      const end = () => {
        stopWatch();
        stopClock();
      };
      const fail = (reason: PositionFailure['reason']) => {
        end();
        reject(new PositionFailure(reason));
      };
      const stopClock = clock.after(timeout, () => fail('late'));
      const stopWatch = position.watch(
        fix => {
          end();
          resolve(fix);
        },
        { onDenied: () => fail('denied') },
      );
    });
  },

  watch(listener, { metres = 0, onDenied } = {}) {
    const watcher = { tell: throttleByDistance(metres, listener), onDenied };
    add(watcher);
    return () => remove(watcher);
  },
};
