// Finds neighbours that belong together, such as the records of one day.

/** By their keys: 3, 3, 5, 3 gives [3, 3], [5], [3]. */
export function runsOf<T>(items: readonly T[], keyOf: (item: T) => unknown): T[][] {
  const runs: T[][] = [];
  for (const [index, item] of items.entries()) {
    if (index > 0 && keyOf(item) === keyOf(items[index - 1]!)) runs.at(-1)!.push(item);
    else runs.push([item]);
  }
  return runs;
}
