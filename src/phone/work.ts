// Work that goes on while the driver uses another app, or has closed this one. No browser lets it; the Android package does.

interface Work {
  readonly canGoOn: boolean;
  /** From now on the phone keeps the app alive, and shows the driver these two lines for as long. */
  goOn(title: string, text: string): void;
  rest(): void;
  /** Whether the phone looks for news now and then while the driver uses other apps. */
  lookOut(isWanted: boolean): void;
  looked(): void;
}

export const work: Work = { canGoOn: false, goOn() {}, rest() {}, lookOut() {}, looked() {} };
