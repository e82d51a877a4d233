import { expect, test, vi } from 'vitest';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { session } from '../services/session';
import { OwnList } from './own-list';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

/** A list whose readings are answered by hand, in any order. */
function open() {
  const answers: ((answer: string[] | Error) => void)[] = [];
  const list = new OwnList(
    () =>
      new Promise<string[]>((done, fail) =>
        answers.push(answer => (answer instanceof Error ? fail(answer) : done(answer))),
      ),
  );
  const look = () => [list.isLoading, list.hasFailed, list.items] as const;
  return { list, answers, look };
}

test('a failure shows until a reading has worked, and is silent from then on', async () => {
  const { list, answers, look } = open();
  for (const [answer, isRefresh, shown] of [
    [new Error(), true, [false, true, []]],
    [[], true, [false, false, []]],
    [new Error(), true, [false, false, []]],
    [['a'], false, [false, false, ['a']]],
  ] as const) {
    const loading = list.load(isRefresh);
    answers.pop()!(answer instanceof Error ? answer : [...answer]);
    await loading;
    expect(look()).toEqual(shown);
  }
});

test('what a gap in the network has kept back comes once it is over, with and without something that stands there', async () => {
  const { list, answers, look } = open();
  const stop = list.follow();
  for (const [before, after] of [
    [[], ['a']],
    [['a'], ['b']],
  ]) {
    phone.setOnline(false);
    answers.pop()!(new Error());
    await phone.tick(0);
    expect(look()[2]).toEqual(before);
    phone.setOnline(true);
    answers.pop()!(after!);
    await phone.tick(0);
    expect(look()).toEqual([false, false, after]);
    // What is up to date is not read again.
    phone.setOnline(true);
    expect(answers).toEqual([]);
    void list.load(true);
  }
  stop();
});

test('only the newest reading counts, and none that began before a change or for somebody else', async () => {
  await session.start(User.fromJson({ id: 1, tokenSalt: 'a' }));
  const { list, answers, look } = open();
  const readings = [list.load(true), list.load(false)];
  answers[1]!(['new']);
  answers[0]!(['old']);
  await Promise.all(readings);
  expect(look()).toEqual([false, false, ['new']]);

  const late = list.load(true);
  list.change(item => `${item}er`);
  answers[2]!(['new']);
  await late;
  expect(look()).toEqual([false, false, ['newer']]);

  const hers = list.load(false);
  await session.end();
  answers[3]!(['hers']);
  await hers;
  list.change(item => item);
  expect(look()).toEqual([true, false, []]);
});
