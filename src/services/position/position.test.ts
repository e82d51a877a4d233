// Tests who reports the position, when, and in what words.
import { beforeEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { sharePosition } from '../../tasks/follow-position';
import { Page } from '../../flow/page';
import { clock } from '../../phone/clock';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../session';
import { startPositionJobs } from './jobs';
import { updatePositionIfDue } from './report';
import { reportPositionOnce, trackPosition } from './tracking';

const phone = simulatePhone();

const calls: unknown[] = [];
let status = 200;
vi.stubGlobal(
  'fetch',
  async (address: string, { headers, body }: RequestInit & { headers: Record<string, string> }) => {
    calls.push([new URL(address).pathname, headers.Authorization, ...(body ? [JSON.parse(body as string)] : [])]);
    return new Response('', { status });
  },
);
vi.spyOn(console, 'info').mockReturnValue();

const here = { latitude: 6.37, longitude: 2.43, heading: 90, headingAccuracy: 10 };
const lieu = { latitude: 6.37, longitude: 2.43, nom: '', headingAccuracy: 80 };
const report = (type?: string) => [
  '/api/update-position/without-token',
  'Bearer secret',
  type ? { lieu, type } : { lieu },
];
const mark = ['/api/marquer-internet-access', 'Bearer secret'];

beforeEach(async () => {
  await phone.tick(60_000);
  await repository.saveUserData(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  calls.length = 0;
  status = 200;
});

test('a report goes out at most every 30 seconds, whoever sends it', async () => {
  expect(await updatePositionIfDue(here, 'kids')).toBe(true);
  await phone.tick(29_999);
  expect(await updatePositionIfDue(here, 'navette')).toBe(false);
  await phone.tick(1);
  expect(await updatePositionIfDue(here, 'detailscours')).toBe(true);
  expect(calls).toEqual([report('kids'), report('detailscours')]);
});

test('the platform hears where a driver has come to rest, not where they were half a minute before', async () => {
  const page = new Page('LandingPage', {});
  phone.moveTo(here);
  sharePosition(page, 'detailscours', () => {});
  await phone.tick(10_000);
  for (const latitude of [6.371, 6.372]) phone.moveTo({ ...here, latitude });
  await phone.tick(19_999);
  expect(calls.splice(0)).toEqual([report('detailscours')]);
  await phone.tick(120_000);
  expect(calls).toMatchObject([{ 2: { lieu: { latitude: 6.372 } } }]);
  page.end(undefined);
});

test('a phone whose clock was an hour ahead goes on reporting when it is put right', async () => {
  const { now } = clock;
  const ahead = vi.spyOn(clock, 'now').mockImplementation(() => now() + 3_600_000);
  expect(await updatePositionIfDue(here, 'kids')).toBe(true);
  ahead.mockRestore();
  expect(await updatePositionIfDue(here, 'kids')).toBe(true);
  expect(await updatePositionIfDue(here, 'kids')).toBe(false);
});

test('the jobs report the first position and then one every ten minutes, the shell one more without a name', async () => {
  startPositionJobs();
  await phone.tick(600_000);
  expect(calls).toEqual([]);

  phone.moveTo({ ...here, latitude: 6.36 });
  trackPosition();
  trackPosition();
  void reportPositionOnce();
  await phone.tick(9_999);
  expect(calls.splice(0)).toMatchObject([{ 2: { lieu: { latitude: 6.36 } } }, mark]);
  // The driver has gone on since.
  phone.moveTo(here);
  await phone.tick(1);
  expect(calls.splice(0)).toEqual([report()]);

  // A phone that lies still is told nothing new, and stays where it is.
  await phone.tick(600_000);
  expect(calls.splice(0)).toEqual([report('MyTaskHandler'), mark]);

  // The phone is marked as reachable only after a report that got through.
  status = 500;
  const warned = vi.spyOn(console, 'warn').mockReturnValue();
  await phone.tick(600_000);
  expect(calls.splice(0)).toEqual([report('MyTaskHandler')]);
  warned.mockRestore();

  await repository.logOutUser();
  await phone.tick(600_000);
  expect(calls).toEqual([]);
});

test('a hidden page reports no place that the driver has long left, and the new one as soon as it is known', async () => {
  phone.setVisible(false);
  await phone.tick(1_800_000);
  expect(calls).toEqual([]);
  phone.moveTo({ ...here, latitude: 6.6 });
  phone.setVisible(true);
  await phone.tick(0);
  expect(calls).toMatchObject([{ 2: { lieu: { latitude: 6.6 }, type: 'MyTaskHandler' } }, mark]);
});

test.each([
  ['a line that is gone, or a platform that is down, has lost', 503, [report('MyTaskHandler'), mark]],
  ['the platform has refused', 401, []],
])('a report that %s', async (_, answer, again) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  phone.moveTo(here);
  status = answer;
  await phone.tick(600_000);
  calls.length = 0;
  status = 200;
  await phone.tick(30_000);
  expect(calls.splice(0)).toEqual(again);
  await phone.tick(60_000);
  expect(calls).toEqual([]);
});

test('a worker that starts after the phone has come to rest learns where it is, for the next driver too', async () => {
  await session.end();
  await repository.saveUserData(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  trackPosition();
  phone.moveTo(here);
  await phone.tick(0);
  startPositionJobs();
  await phone.tick(0);
  expect(calls).toEqual([report('workmanger'), mark]);
});

test('a start right after a report that was lost has its own after half a minute', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  status = 503;
  await updatePositionIfDue(here, 'kids');
  status = 200;
  calls.length = 0;
  startPositionJobs();
  await phone.tick(29_999);
  expect(calls).toEqual([]);
  await phone.tick(1);
  expect(calls).toEqual([report('workmanger'), mark]);
});
