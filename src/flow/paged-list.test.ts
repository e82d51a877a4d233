import { expect, test, vi } from 'vitest';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { session } from '../services/session';
import { PagedList } from './paged-list';

simulatePhone();
await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
vi.spyOn(console, 'warn').mockReturnValue();

/** A list whose pages the test answers one by one, in any order. */
function open() {
  const asked: { page: number; answer(records: string[]): Promise<void>; fail(): Promise<void> }[] = [];
  const list = new PagedList<string>(
    page =>
      new Promise((resolve, reject) => {
        const settled = () => new Promise<void>(done => setTimeout(done));
        asked.push({
          page,
          answer: records => (resolve(records), settled()),
          fail: () => (reject(new Error('no reply')), settled()),
        });
      }),
  );
  const look = () => [list.pages.isAsking, list.pages.hasFailed, list.records];
  return { list, look, asked, pages: () => asked.map(({ page }) => page) };
}

test('pages follow each other, one at a time, and an empty one is asked for again', async () => {
  const { list, look, asked, pages } = open();
  void list.reload();
  void list.more();
  expect(look()).toEqual([true, false, []]);
  await asked[0]!.answer(['a', 'b']);
  void list.more();
  void list.more();
  await asked[1]!.answer(['c']);
  expect(look()).toEqual([false, false, ['a', 'b', 'c']]);
  void list.more();
  await asked[2]!.answer([]);
  expect(look()).toEqual([false, false, ['a', 'b', 'c']]);
  void list.more();
  expect(pages()).toEqual([1, 2, 3, 3]);
});

test('after a failed page the list begins anew', async () => {
  const { list, look, asked, pages } = open();
  void list.reload();
  await asked[0]!.answer(['a']);
  void list.more();
  await asked[1]!.fail();
  expect(look()).toEqual([false, true, []]);
  void list.more();
  void list.reload();
  expect(look()).toEqual([true, false, []]);
  await asked[2]!.answer(['a']);
  void list.more();
  expect(pages()).toEqual([1, 2, 1, 2]);
});

test('what was asked for before the list began anew, or was forgotten, no longer counts', async () => {
  const { list, look, asked, pages } = open();
  void list.reload();
  await asked[0]!.answer(['a']);
  void list.more();
  void list.reload();
  await asked[1]!.answer(['b']);
  expect(look()).toEqual([true, false, []]);
  await asked[2]!.answer(['a']);
  void list.more();
  expect(pages()).toEqual([1, 2, 1, 2]);
  list.pages.forget();
  await asked[3]!.answer(['b']);
  expect(look()).toEqual([false, false, []]);
});
