// Keeps what was taken off a list on the screen while it moves out.
import { useEffect, useState } from 'react';

/** The items, and those removed less than `ms` ago. */
export function useLeaving<T>(items: readonly T[], ms: number): { items: readonly T[]; leaving: readonly T[] } {
  const [{ before, leaving }, set] = useState({ before: items, leaving: [] as readonly T[] });
  const removed = before.filter(item => !items.includes(item));
  if (removed.length || before.length !== items.length) set({ before: items, leaving: [...leaving, ...removed] });
  useEffect(() => {
    if (!leaving.length) return undefined;
    const timer = setTimeout(
      () => set(now => ({ ...now, leaving: now.leaving.filter(item => !leaving.includes(item)) })),
      ms,
    );
    return () => clearTimeout(timer);
  }, [leaving, ms]);
  return { items, leaving };
}
