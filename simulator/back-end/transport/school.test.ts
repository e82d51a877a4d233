import { expect, test } from 'vitest';
import { HOUR } from '../core';
import { NOON, startBackEnd } from '../testing';

test('a trip soon after midnight is one of the day on which it leaves', async () => {
  const { world, clock, signIn } = startBackEnd();
  const { user, call } = await signIn();
  // A quarter past midnight in Benin, where it is still the day before in UTC.
  const { id } = world.school.add(world.accounts.get(user.id), clock.now + 12.25 * HOUR, true, []);
  const { body: day } = await call('GET', `/kidway/dayly-trip?conducteur=${user.id}&date=2026-03-12`);
  const trip = { date_depart: '2026-03-12T00:00:00.000Z', heure_depart: '00:15' };
  expect(day).toContainEqual(expect.objectContaining({ id, ...trip }));
});

test('in the night before a school day, too, the last trip of the day can be started', async () => {
  const { signIn } = startBackEnd(NOON - 12.5 * HOUR);
  const { user, call } = await signIn();
  const { body: day } = await call('GET', `/kidway/dayly-trip?conducteur=${user.id}&date=2026-03-11`);
  expect(day.at(-1).heure_depart).toBe('00:15');
});
