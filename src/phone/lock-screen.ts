// The phone's lock. What calls the driver may lie over it for as long as it calls; no browser lets it.

interface LockScreen {
  /** From now on the app lies over the lock, until the function given back is called. */
  cover(): () => void;
  /** Has a driver who is on the app over the lock unlock the phone; settles when they have, or do not want to. */
  unlock(): Promise<void>;
}

export const lockScreen: LockScreen = { cover: () => () => undefined, unlock: async () => undefined };
