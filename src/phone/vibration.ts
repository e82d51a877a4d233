// Makes the phone buzz; the browser lets it only while the app is visible and has been touched.

interface Vibration {
  /** Milliseconds of buzzing and of rest in turn; an empty pattern ends what is under way. */
  start(pattern: number[]): void;
}

export const vibration: Vibration = {
  start(pattern) {
    // Phones without it still ring.
    if ('vibrate' in navigator) navigator.vibrate(pattern);
  },
};

/** Calls the driver: buzzing and rest in turn, six times a second long, and a last time two. */
export const CALLING = [0, 500, 1000, 500, 1000, 500, 1000, 500, 1000, 500, 1000, 500, 1000, 500, 2000];
