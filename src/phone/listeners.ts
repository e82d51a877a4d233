// Those who listen to one thing that the phone tells.

export function listeners<T>() {
  const all = new Set<{ listener: (value: T) => void }>();
  return {
    /** One of them may stop another meanwhile. */
    tell: (value: T): void => [...all].forEach(entry => all.has(entry) && entry.listener(value)),
    /** The answer ends it, for this one alone, also where somebody listens twice. */
    watch(listener: (value: T) => void): () => void {
      const entry = { listener };
      all.add(entry);
      return () => void all.delete(entry);
    },
  };
}
