// Keeps the screen on while the app is visible: without it the phone goes dark and tells no position.
import { visibility } from './visibility';

interface WakeLock {
  hold(): () => void;
}

export const wakeLock: WakeLock = {
  hold() {
    let held = true;
    let lock: WakeLockSentinel | undefined;
    const take = async () => {
      try {
        lock = await navigator.wakeLock.request('screen');
        if (!held) await lock.release();
      } catch (error) {
        // A battery saver refuses it; the next return asks again.
        console.warn('The screen may go dark by itself:', error);
      }
    };
    // The phone takes the lock back whenever the app is hidden.
    const stop = visibility.watch(visible => visible && void take());
    if (visibility.visible()) void take();
    return () => {
      held = false;
      stop();
      void lock?.release();
    };
  },
};
