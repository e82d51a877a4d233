// Only the answer to the newest question counts: an older one that arrives late is dropped.

export class Latest {
  private newest = 0;

  /** Runs a call and hands its answer on only while no newer one was started and the owner lives. */
  async ask<T>(call: () => Promise<T>, use: (answer: T) => void, signal?: AbortSignal): Promise<void> {
    const number = ++this.newest;
    const answer = await call();
    if (number === this.newest && !signal?.aborted) use(answer);
  }

  /** Whatever is under way no longer counts. */
  drop(): void {
    this.newest++;
  }
}
