import { afterEach, expect, test, vi } from 'vitest';
import { nav } from '../flow/navigator';
import type { Page } from '../flow/page';
import { preferences } from '../phone/store';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { permissionsService } from '../services/PermissionsService';
import { session } from '../services/session';
import { _DividerRouteState } from './DividerRoute.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const driver = User.fromJson({ id: 7, tokenSalt: 'secret' });

function open(stood = 0, file: Promise<unknown> = Promise.resolve()) {
  void nav.clearTo('DividerRoute', { stood });
  return new _DividerRouteState(nav.top as Page<'DividerRoute'>, () => file);
}

afterEach(async () => {
  phone.permit('position', 'granted');
  await session.end();
});

test('the logo stands for two seconds in all, and longer for a file that is not there yet', async () => {
  const first = open(1500);
  await phone.tick(499);
  expect(first.screen).toBeUndefined();
  await phone.tick(1);
  expect(first.screen).toBe('LandingPage');

  let arrive!: (file?: unknown) => void;
  const slow = open(0, new Promise(done => (arrive = done)));
  await phone.tick(5000);
  expect(slow.screen).toBeUndefined();
  arrive();
  await phone.tick(0);
  expect(slow.screen).toBe('LandingPage');
});

test('the gate gives way to the home shell as soon as everything is allowed', async () => {
  await session.start(driver);
  phone.permit('position', 'prompt');
  const first = open();
  await phone.tick(2000);
  expect(first.screen).toBe('PermissionsManagerPage');
  await permissionsService.requestPermission('position');
  expect(first.screen).toBe('HomePage');
});

test('a sign-in on a page above opens no home shell beneath it, and a sign-out no landing page', async () => {
  const first = open();
  await phone.tick(2000);
  void nav.push('LoginPage');
  await session.start(driver);
  expect(first.screen).toBe('LandingPage');
  nav.close(nav.top!);
  expect(first.screen).toBe('HomePage');
  await session.end();
  expect(first.screen).toBe('HomePage');
});

test('a permission that is taken back leaves the home shell in place, where a ride may be running', async () => {
  await session.start(driver);
  const first = open();
  await phone.tick(2000);
  phone.permit('position', 'denied');
  await permissionsService.checkPermissions();
  expect([first.screen, permissionsService.hasAllPermissions]).toEqual(['HomePage', false]);
});

test.each(['{"tokenSalt":"secret', '{"id":7,"tokenSalt":""}'])('a stored session of %j is none', async kept => {
  await preferences.set('user', kept);
  await session.restore();
  const first = open();
  await phone.tick(2000);
  expect(first.screen).toBe('LandingPage');
});
