// Lets one of the app's windows do something alone.

interface Lock {
  /** Runs the work, unless something of this name is under way in any window: then it gives nothing. */
  alone<T>(name: string, work: () => Promise<T>): Promise<T | undefined>;
}

export const lock: Lock = {
  alone: <T>(name: string, work: () => Promise<T>) =>
    navigator.locks.request(name, { ifAvailable: true }, async free => (free ? work() : undefined)) as Promise<
      T | undefined
    >,
};
