import { expect, test } from 'vitest';
import { freePlace } from './free-place';

const at = (top: number, height = 50) => ({ top, bottom: top + height });

test.each([
  ['nothing to tap', [], 15],
  ['a button at the lower edge', [at(740)], 87.5],
  ['two buttons above each other', [at(740), at(680)], 147.5],
  ['a gap that is too low for it', [at(740), at(670)], 157.5],
  ['a button further up', [at(400)], 15],
  ['buttons side by side', [at(740), at(745)], 87.5],
  ['a list that leaves room above it', [at(760), at(700), at(640), at(580), at(520), at(460), at(400)], 427.5],
  ['a list from edge to edge', Array.from({ length: 14 }, (_, row) => at(row * 60)), undefined],
])('beside %s', (_, taken, bottom) => {
  expect(freePlace(taken, 50, 820)).toBe(bottom);
});
