import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { cardPayments } from './card-payments';
import { session } from './session';
import { stripeProvider } from './StripeProvider';

const phone = simulatePhone();
stripeProvider.publishableKey = 'pk';
const report = vi.spyOn(repository, 'updateWalletTransactionInfo');
vi.spyOn(console, 'warn').mockImplementation(() => {});

const driver = (id: number) => User.fromJson({ id, tokenSalt: `token ${id}` });
const payment = { intent: 'pi_1', secret: 'pi_1_secret', transaction: 7, wallet: 3, amount: 1000, driver: 1 };
const told = () => report.mock.calls.map(([{ statut }]) => statut);
const left = async () => (await repository.getCardPayments()).length;

beforeEach(async () => {
  phone.card = { isThere: true, state: 'open' };
  report.mockReset().mockResolvedValue();
  await session.start(driver(1));
  await repository.changeCardPayments(() => [payment]);
});

test.each([
  { state: 'paid', statuts: ['PAYER'], rest: 0 },
  { state: 'unpaid', statuts: ['ERROR'], rest: 0 },
  { state: 'open', statuts: [], rest: 1 },
] as const)('a payment that the vendor calls $state is told as $statuts', async ({ state, statuts, rest }) => {
  phone.card.state = state;
  await cardPayments.settle();
  expect([told(), await left()]).toEqual([statuts, rest]);
});

test('a card that was charged is told until the platform has heard it, also without the vendor', async () => {
  phone.card.isThere = false;
  await cardPayments.remember({ ...payment, isPaid: true });
  report.mockRejectedValueOnce(new HttpFailure('POST', 500));
  await cardPayments.settle();
  expect(await left()).toBe(1);
  await phone.tick(60_000);
  expect([told(), await left()]).toEqual([['PAYER', 'PAYER'], 0]);
});

test('only the payment’s own driver tells its end, also after another one was signed in', async () => {
  phone.card.state = 'paid';
  await session.end();
  await session.start(driver(2));
  await cardPayments.settle();
  expect([told(), await left()]).toEqual([[], 1]);
  await session.start(driver(1));
  await cardPayments.settle();
  expect([told(), await left()]).toEqual([['PAYER'], 0]);
});

test('the payment of an open sheet is left to the sheet', async () => {
  phone.card.state = 'unpaid';
  await cardPayments.hold(payment, cardPayments.settle);
  expect([told(), await left()]).toEqual([[], 1]);
});

test('an end that another window has told meanwhile is not told again', async () => {
  phone.card.state = 'paid';
  await cardPayments.remember({ ...payment, intent: 'pi_2' });
  report.mockImplementationOnce(async () => void (await repository.changeCardPayments(() => [])));
  await cardPayments.settle();
  expect(told()).toEqual(['PAYER']);
});

test('whoever has to sign in anew need not wait for their money', async () => {
  phone.card.state = 'paid';
  report.mockRejectedValueOnce(new HttpFailure('POST', 401));
  cardPayments.follow();
  await phone.tick(0);
  expect(await left()).toBe(1);
  await session.start(driver(1));
  await phone.tick(0);
  expect(await left()).toBe(0);
});
