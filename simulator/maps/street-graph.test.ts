import { expect, test } from 'vitest';
import { between, gap } from './geometry';
import { inWater } from './land';
import { streetGraph } from './street-graph';

test('only bridges cross water', () => {
  const { edges, streets, flatNodes } = streetGraph();
  const wet = edges.filter(({ street, from, to }) => {
    const [a, b] = [flatNodes[from]!, flatNodes[to]!];
    const steps = Math.ceil(gap(a, b) / 10);
    const swims = Array.from({ length: steps + 1 }, (_, step) => between(a, b, step / steps)).some(inWater);
    return swims && !streets[street]!.bridge;
  });
  expect(new Set(wet.map(({ street }) => streets[street]!.name))).toEqual(new Set());
});
