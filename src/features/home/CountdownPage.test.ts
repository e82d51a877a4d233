import { beforeEach, expect, it, vi } from 'vitest';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import type { SimulatedPhone } from '../../phone/simulated';
import { update } from './BackgroundPainter';
import { _CountdownPageState } from './CountdownPage.state';

const end = vi.fn();
const close = vi.fn();
let phone: SimulatedPhone;
let state: _CountdownPageState;

beforeEach(() => {
  phone = simulatePhone();
  end.mockReset();
  close.mockReset();
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  void nav.push('CountdownPage', { end, close });
  state = new _CountdownPageState(nav.top as Page<'CountdownPage'>);
});

it('shows each number for a second, then acts once', async () => {
  const seen = [state.count];
  for (let second = 1; second < 4; second++) {
    await phone.tick(1000);
    seen.push(state.count);
  }
  expect(seen).toEqual([3, 2, 1, 0]);
  expect(end).not.toHaveBeenCalled();
  await phone.tick(10_000);
  expect([end.mock.calls.length, close.mock.calls.length]).toEqual([1, 0]);
});

it.each([
  ['its button', () => state.close(), 1],
  ['the back key', () => nav.back(), 0],
])('never acts once it was called off by %s', async (_, leave, closed) => {
  await phone.tick(1500);
  leave();
  await phone.tick(10_000);
  expect([end.mock.calls.length, close.mock.calls.length]).toEqual([0, closed]);
});

it('turns a particle back at the edge', () => {
  const particle = { x: 1, y: 99, dx: -2, dy: 2, spin: 0, angle: 0, size: 3 };
  for (let frame = 0; frame < 3; frame++) update(particle, 100, 100);
  expect(particle).toMatchObject({ x: 3, y: 97 });
});
