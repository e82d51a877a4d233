import { beforeEach, expect, test, vi } from 'vitest';
import { simulatePhone } from '../phone/simulated';
import { HttpFailure } from '../data/http';
import { User } from '../records/account';
import { RecordError } from '../records/codec';
import { session } from '../services/session';
import { Page } from './page';
import { Reading } from './reading';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const driver = User.fromJson({ id: 1, tokenSalt: 'a' });
beforeEach(() => session.start(driver));

/** One whose questions are answered by hand, in any order. */
function open(owner: Page | typeof session = session, pause?: number) {
  const asked: ((answer: string | Promise<never>) => void)[] = [];
  const ask = () => new Promise<string>(resolve => asked.push(resolve));
  const reading = new Reading(owner, ask, pause);
  const answer = async (index: number, answer?: string) => {
    asked[index]!(answer ?? Promise.reject(new Error('no reply')));
    await phone.tick(0);
  };
  const look = () => [reading.isComing, reading.hasFailed, reading.answer];
  return { reading, asked, answer, look };
}

test('a failure takes the place of what was asked for, but not of what was only to be renewed', async () => {
  const { reading, answer, look } = open();
  expect(look()).toEqual([true, false, undefined]);
  for (const [index, ask, given, meanwhile, then] of [
    [0, () => reading.renew(), undefined, [true, false, undefined], [false, true, undefined]],
    [1, () => reading.renew(), 'a', [true, true, undefined], [false, false, 'a']],
    [2, () => reading.renew(), undefined, [false, false, 'a'], [false, false, 'a']],
    [3, () => reading.reload(), undefined, [true, false, 'a'], [false, false, 'a']],
    [4, () => reading.load(), undefined, [false, false, 'a'], [false, true, undefined]],
  ] as const) {
    void ask();
    expect(look()).toEqual(meanwhile);
    await answer(index, given);
    expect(look()).toEqual(then);
  }
});

test('what a gap in the network has kept back comes once it is over, with and without something that stands there', async () => {
  const { reading, asked, answer, look } = open();
  for (const given of ['a', 'b']) {
    void reading.renew();
    phone.setOnline(false);
    await answer(asked.length - 1);
    phone.setOnline(true);
    await answer(asked.length - 1, given);
    expect(look()).toEqual([false, false, given]);
    // What is up to date is not read again.
    phone.setOnline(true);
  }
  expect(asked).toHaveLength(4);
});

test('what is being asked for when the network is back is not asked for twice', async () => {
  const { reading, asked, answer } = open();
  void reading.renew();
  await answer(0);
  phone.setOnline(false);
  void reading.load();
  phone.setOnline(true);
  expect(asked).toHaveLength(2);
});

test('a page asks at once, and again and again if it must, until it closes', async () => {
  const page = new Page('Inbox', {});
  const { reading, asked, answer, look } = open(page, 3000);
  await answer(0);
  await phone.tick(3000);
  await answer(1);
  page.end(undefined);
  void reading.load();
  phone.setOnline(true);
  await phone.tick(3000);
  expect([asked.length, look()]).toEqual([2, [false, true, undefined]]);
});

test.each([new HttpFailure('GET /x', 429), new RecordError('GET /x: prix: expected a number, got a text')])(
  'the platform is asked again after "%s" only in a minute, and while the driver sees the page',
  async answer => {
    const page = new Page('Inbox', {});
    const { asked } = open(page, 3000);
    const during = async (ms: number) => {
      const before = asked.length;
      await phone.tick(ms);
      return asked.length - before;
    };
    asked[0]!(Promise.reject(answer));
    expect(await during(59_000)).toBe(0);
    phone.setVisible(false);
    expect(await during(600_000)).toBe(0);
    phone.setVisible(true);
    page.covered = true;
    expect(await during(600_000)).toBe(0);
    page.covered = false;
    expect(await during(60_000)).toBe(1);
    // What stands there need not come again.
    asked[1]!('a');
    expect(await during(600_000)).toBe(0);
  },
);

test('only the newest answer counts, and none that was asked for before a change or by somebody else', async () => {
  const { reading, answer } = open();
  void reading.renew();
  void reading.renew();
  await answer(1, 'new');
  await answer(0, 'old');
  expect(reading.answer).toBe('new');

  void reading.renew();
  reading.put('newer');
  await answer(2, 'new');
  expect(reading.answer).toBe('newer');

  // Better than none.
  void reading.renew();
  void reading.renew();
  await answer(4);
  await answer(3, 'newest');
  expect(reading.answer).toBe('newest');

  // Not where it may be about something else.
  void reading.renew();
  void reading.load();
  await answer(6);
  await answer(5, 'other');
  expect(reading.answer).toBeUndefined();

  void reading.renew();
  await session.end();
  await answer(7, 'hers');
  expect(reading).toMatchObject({ isComing: true, isAsking: false, answer: undefined });
  await session.start(driver);
  reading.put('hers');
  await session.end();
  expect(reading.answer).toBeUndefined();
});
