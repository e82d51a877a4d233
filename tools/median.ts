// The middle one of some measurements, which a single hiccup does not move.
export const median = (values: number[]): number => values.toSorted((a, b) => a - b)[values.length >> 1]!;
