// Makes the phone buzz; the browser lets it only while the app is visible and has been touched.

export interface Vibration {
  /** Milliseconds of buzzing and of rest in turn; an empty pattern ends what is under way. */
  start(pattern: number[]): void;
}

export const vibration: Vibration = {
  start(pattern) {
    // Phones without it still ring.
    if ('vibrate' in navigator) navigator.vibrate(pattern);
  },
};
