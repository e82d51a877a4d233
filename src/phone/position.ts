// Where the phone is. The browser tells it only while the app is visible; on return a watch goes on by itself.
import { metresBetween } from '../lib/distance';
import type { Place } from '../lib/distance';
import { clock } from './clock';
import { permissions } from './permissions';

export interface Fix extends Place {
  /** Metres. */
  accuracy: number;
  /** Degrees from north; standing still, the phone keeps the last one. */
  heading: number;
  /** Degrees; 0 where the phone does not tell it. */
  headingAccuracy: number;
  /** Metres a second. */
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
  /** The next fix; fails with a `PositionFailure`. */
  current(timeout?: number): Promise<Fix>;
  watch(listener: (fix: Fix) => void, options?: WatchOptions): () => void;
}

/** Lets through only the fixes that lie far enough from the last one let through. */
export function spaced(metres: number, listener: (fix: Fix) => void): (fix: Fix) => void {
  let last: Fix | undefined;
  return fix => {
    if (last && metresBetween(last, fix) < metres) return;
    last = fix;
    listener(fix);
  };
}

let heading = 0;

function read({ coords, timestamp }: GeolocationPosition): Fix {
  if (Number.isFinite(coords.heading)) heading = coords.heading!;
  return {
    latitude: coords.latitude,
    longitude: coords.longitude,
    accuracy: coords.accuracy,
    heading,
    headingAccuracy: 0,
    speed: coords.speed ?? 0,
    time: timestamp,
  };
}

export const position: Position = {
  current: (timeout = 15_000) =>
    new Promise((resolve, reject) => {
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
    }),

  watch(listener, { metres = 0, onDenied } = {}) {
    const tell = spaced(metres, listener);
    let id: number;
    const start = () => {
      id = navigator.geolocation.watchPosition(
        found => tell(read(found)),
        error => {
          // The others, "unavailable" and "timed out", pass: the watch goes on.
          if (error.code === error.PERMISSION_DENIED) onDenied?.();
        },
        { enableHighAccuracy: true, maximumAge: 0 },
      );
    };
    start();
    const stopPermission = permissions.watch('position', allowed => {
      navigator.geolocation.clearWatch(id);
      if (allowed === 'granted') start();
    });
    return () => {
      stopPermission();
      navigator.geolocation.clearWatch(id);
    };
  },
};
