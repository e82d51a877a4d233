import { beforeEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { LotGamification, StatisticsDay } from '../../records/statistics';
import { session } from '../../services/session';
import { _ShopPageState } from './ShopPage.state';

const phone = simulatePhone();
const [vest, helmet] = [1, 2].map(id => LotGamification.fromJson({ id, seuil_points: 300 })) as [
  LotGamification,
  LotGamification,
];
const readFigures = vi.spyOn(repository, 'getStatisticsDay').mockResolvedValue(StatisticsDay.fromJson({}));
vi.spyOn(console, 'warn').mockReturnValue();

let answer: () => void;
let fail: () => void;
const send = vi.spyOn(repository, 'echangerPointLot').mockImplementation(
  () =>
    new Promise((resolve, reject) => {
      answer = resolve;
      fail = () => reject(new Error('no reply'));
    }),
);
const screens = () => nav.pages.map(({ name }) => name);

let state: _ShopPageState;
beforeEach(async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await phone.tick(10_000);
  vi.clearAllMocks();
  void nav.restart('ScorePage');
  void nav.push('ShopPage');
  state = new _ShopPageState(nav.top as Page<'ShopPage'>);
  state.open(vest);
});

test('an exchange is sent once, and leads to the history when its message has been read', async () => {
  void state.exchange(vest);
  void state.exchange(vest);
  expect(state).toMatchObject({ isProcessing: true, isDone: false });
  answer();
  await phone.tick(2000);
  expect(state).toMatchObject({ isProcessing: false, isDone: true });
  expect(screens()).toEqual(['ScorePage', 'ShopPage']);
  await phone.tick(3000);
  expect(screens()).toEqual(['ScorePage', 'HistoriqueLots']);
  expect(send.mock.calls).toEqual([[{ lotId: 1 }]]);
  expect(readFigures).toHaveBeenCalledOnce();
});

test.each([
  ['has closed the sheet', () => state.close()],
  ['looks at another prize', () => state.open(helmet)],
])('a driver who %s hears of it, and stays in the shop', async (_, move) => {
  void state.exchange(vest);
  move();
  expect(state.isProcessing).toBe(true);
  answer();
  await phone.tick(10);
  expect(messages.current?.text).toBe('Échange effectué avec succès !');
  expect(state).toMatchObject({ isProcessing: false, isDone: false });
  await phone.tick(5000);
  expect(screens()).toEqual(['ScorePage', 'ShopPage']);
});

test('a shop that is left and opened anew does not spend the points a second time', async () => {
  void state.exchange(vest);
  nav.close(nav.top!);
  void nav.push('ShopPage');
  const again = new _ShopPageState(nav.top as Page<'ShopPage'>);
  again.open(vest);
  void again.exchange(vest);
  expect([again.isProcessing, send.mock.calls.length]).toEqual([true, 1]);
  answer();
  await phone.tick(10);
  expect([again.sheet, messages.current?.text]).toEqual([undefined, 'Échange effectué avec succès !']);
  again.open(helmet);
  expect([again.sheet?.lot, again.isProcessing]).toEqual([helmet, false]);
});

test('after a failure the driver can try again, and sees what points are left', async () => {
  void state.exchange(vest);
  fail();
  await phone.tick(10);
  expect(messages.current?.text).toBe('Une erreur est survenue. Veuillez réessayer.');
  expect(state).toMatchObject({ isProcessing: false, isDone: false });
  expect(readFigures).toHaveBeenCalledOnce();
});
