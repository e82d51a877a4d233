import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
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
const send = vi.spyOn(repository, 'echangerPointLot').mockImplementation(() => new Promise(done => (answer = done)));
/** What the platform has of the driver's exchanges. */
const had = vi.spyOn(repository, 'asWritten').mockResolvedValue([]);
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
  for (let taps = 0; taps < 2; taps++) void state.exchange(vest);
  await phone.tick(0);
  expect(state).toMatchObject({ isProcessing: true, isDone: false });
  answer();
  await phone.tick(2000);
  expect([state.isDone, screens()]).toEqual([true, ['ScorePage', 'ShopPage']]);
  await phone.tick(3000);
  expect([state.isDone, screens()]).toEqual([false, ['ScorePage', 'HistoriqueLots']]);
  expect(send.mock.calls).toEqual([[{ lotId: 1 }]]);
  expect(readFigures).toHaveBeenCalledOnce();
});

test.each([
  ['has closed the sheet', () => state.close()],
  ['looks at another prize', () => state.open(helmet)],
])('a driver who %s hears of it, and stays in the shop', async (_, move) => {
  void state.exchange(vest);
  await phone.tick(0);
  move();
  expect(state.isProcessing).toBe(true);
  answer();
  await phone.tick(10);
  expect(messages.current?.text).toBe('Échange effectué avec succès !');
  await phone.tick(5000);
  expect([state.isProcessing, screens()]).toEqual([false, ['ScorePage', 'ShopPage']]);
});

test('a prize that turns out to be paid is not told as the one that the driver has chosen since', async () => {
  const lost = new HttpFailure('POST /x');
  send.mockRejectedValueOnce(lost);
  had.mockResolvedValueOnce([]).mockRejectedValueOnce(lost);
  await state.exchange({ ...vest, libelle: 'Gilet' });
  had.mockResolvedValueOnce([{ id: 9, lot: { id: 1 } }]);
  state.open(helmet);
  void state.exchange(helmet);
  await phone.tick(10);
  expect([messages.current?.text, send.mock.calls.length]).toEqual(["Échange contre « Gilet » : c'est fait.", 1]);
  await phone.tick(5000);
  expect(screens()).toEqual(['ScorePage', 'ShopPage']);
});

function openAgain() {
  nav.close(nav.top!);
  void nav.push('ShopPage');
  const again = new _ShopPageState(nav.top as Page<'ShopPage'>);
  again.open(vest);
  return again;
}

test('in a shop that was opened anew, no button comes under a finger that waits for the last exchange', async () => {
  void state.exchange(vest);
  await phone.tick(0);
  const again = openAgain();
  expect([again.isProcessing, again.lot]).toEqual([true, vest]);
  answer();
  await phone.tick(0);
  expect([again.isProcessing, again.lot]).toEqual([false, undefined]);
});

test('a shop that is left and opened anew does not spend the points a second time', async () => {
  void state.exchange(vest);
  const again = openAgain();
  void again.exchange(vest);
  await phone.tick(0);
  expect([again.isProcessing, send.mock.calls.length]).toEqual([true, 1]);
  answer();
  await phone.tick(10);
  expect(messages.current?.text).toBe('Échange effectué avec succès !');
});

test.each([
  ['has not arrived', 1, 0, 'Une erreur est survenue. Veuillez réessayer.'],
  ['has arrived', 1, 1, 'Échange effectué avec succès !'],
  ['stands at the end of a long history', 40, 1, 'Échange effectué avec succès !'],
])('an exchange without a reply that %s', async (_, before, more, text) => {
  let count = before;
  const all = () => Array.from({ length: count }, (_, id) => ({ id, lot: { id: 1 } }));
  had.mockImplementation(async (_, { page = 0 } = {}) => all().slice((page - 1) * 20, page * 20));
  send.mockImplementationOnce(async () => {
    count += more;
    throw new HttpFailure('PUT /echanger-point-lot');
  });
  void state.exchange(vest);
  await phone.tick(10);
  expect([messages.current?.text, readFigures.mock.calls.length]).toEqual([text, 1]);
});

test.each([
  ['cannot list the earlier ones', 500, 1],
  ['does not answer', undefined, 0],
])('while the platform %s, a driver who taps twice has sent for a prize', async (_, status, times) => {
  had.mockRejectedValue(new HttpFailure('GET /historique/point-echanges', status));
  send.mockRejectedValue(new HttpFailure('PUT /echanger-point-lot', 502));
  for (let taps = 0; taps < 2; taps++) await state.exchange(vest);
  expect(send).toHaveBeenCalledTimes(times);
  // What the list shows once it is back may be an earlier one.
  had.mockResolvedValue([{ id: 3, lot: { id: 1 } }]);
  void state.exchange(vest);
  await phone.tick(10);
  expect(messages.current?.text).toBe('Une erreur est survenue. Veuillez réessayer.');
});
