// Work that goes on while the driver uses another app, or has closed this one. No browser lets it; the Android package does.

interface Work {
  readonly canGoOn: boolean;
  /** From now on the phone keeps the app alive, and shows the driver these two lines for as long. */
  goOn(title: string, text: string): void;
  rest(): void;
  /** Whether the phone opens the app now and then while it is closed, to look for news. */
  lookOut(isWanted: boolean): void;
  looked(): void;
}

export const work: Work = { canGoOn: false, goOn() {}, rest() {}, lookOut() {}, looked() {} };
