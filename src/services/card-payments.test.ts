import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { newId } from '../lib/new-id';
import { clock } from '../phone/clock';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { cardPayments } from './card-payments';
import { session } from './session';
import { stripeProvider } from './StripeProvider';

const phone = simulatePhone();
stripeProvider.publishableKey = 'pk';
const { updateWalletTransactionInfo } = repository;
const report = vi.spyOn(repository, 'updateWalletTransactionInfo');
vi.spyOn(console, 'warn').mockImplementation(() => {});

const driver = (id: number) => User.fromJson({ id, tokenSalt: `token ${id}` });
const payment = {
  id: 'a',
  since: 0,
  intent: 'pi_1',
  secret: 'pi_1_secret',
  transaction: 7,
  wallet: 3,
  amount: 1000,
  driver: 1,
};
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
  await repository.changeCardPayments(() => [{ ...payment, isPaid: true }]);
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

const begun = vi.spyOn(repository, 'creditWalletByStripe');
const order = { wallet: 3, amount: 1000 };
const answer = { result: { id: 7, intent: { id: 'pi_7', client_secret: 'secret' } } };

test('the payment of an open sheet is left to the sheet', async () => {
  await repository.changeCardPayments(() => []);
  begun.mockResolvedValueOnce(answer);
  phone.card.state = 'unpaid';
  const charge = async () => {
    await cardPayments.settle();
    return 'paid' as const;
  };
  expect(await cardPayments.pay(order, charge)).toBe('paid');
  expect([told(), await left()]).toEqual([['PAYER'], 0]);
});

test('a card that was charged is not called failed on a phone that has become full meanwhile', async () => {
  begun.mockResolvedValueOnce(answer);
  const keeps = vi.spyOn(repository, 'keepsCardPayments');
  const charge = async () => {
    keeps.mockReturnValueOnce(false);
    return 'paid' as const;
  };
  expect(await cardPayments.pay(order, charge)).toBe('paid');
});

test('whoever closes the sheet has paid nothing, also on a line that is gone; the platform hears it later', async () => {
  await repository.changeCardPayments(() => []);
  begun.mockResolvedValueOnce(answer);
  phone.card.state = 'unpaid';
  report.mockRejectedValueOnce(new HttpFailure('POST'));
  expect(await cardPayments.pay(order, async () => 'unpaid')).toBe('unpaid');
  await cardPayments.settle();
  expect([told(), await left()]).toEqual([['ERROR', 'ERROR'], 0]);
});

// What becomes of a payment whose sheet never came.
test.each([
  ['whose beginning got no reply is found and called off', new HttpFailure('POST /wallet/credit/stripe'), ['ERROR'], 0],
  ['that was refused is forgotten', new HttpFailure('POST /wallet/credit/stripe', 409), [], 0],
])('a payment %s', async (_, failure, statuts, rest) => {
  await repository.changeCardPayments(() => []);
  phone.card.state = 'unpaid';
  begun.mockReset().mockRejectedValueOnce(failure).mockResolvedValue(answer);
  const charge = vi.fn();
  await expect(cardPayments.pay(order, charge)).rejects.toBe(failure);
  await cardPayments.settle();
  expect([told(), await left(), charge.mock.calls.length]).toEqual([statuts, rest, 0]);
});

test('an end that another window has told meanwhile is not told again', async () => {
  phone.card.state = 'paid';
  await repository.changeCardPayments(all => [...all, { ...payment, id: 'b' }]);
  report.mockImplementationOnce(async () => void (await repository.changeCardPayments(() => [])));
  await cardPayments.settle();
  expect(told()).toEqual(['PAYER']);
});

test('a charged card is told under one id until the platform has answered, also after a restart of the app', async () => {
  phone.card.state = 'paid';
  report.mockImplementation(updateWalletTransactionInfo);
  const ids: unknown[] = [];
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, { headers } = {}) => {
    ids.push(new Headers(headers).get('Idempotency-Key'));
    const status = [0, 502, 503, 401, 500, 200][ids.length - 1];
    if (!status) throw new TypeError('Failed to fetch');
    return new Response('', { status });
  });
  for (let start = 0; start < 6; start++) {
    const app = await import(/* @vite-ignore */ `./card-payments?run=${newId()}`);
    await app.cardPayments.settle();
  }
  fetch.mockRestore();
  expect(ids.map(id => ids.indexOf(id))).toEqual([0, 0, 0, 0, 0, 5]);
  expect(await left()).toBe(0);
});

test.each([
  { status: 409, days: 29, isKept: true },
  { status: 409, days: 31, isKept: false },
  // Neither says anything about the payment.
  { status: 500, days: 31, isKept: true },
  { status: 401, days: 31, isKept: true },
])(
  'a charged card whose end is answered with $status for $days days is kept: $isKept',
  async ({ status, days, isKept }) => {
    phone.card.state = 'paid';
    report.mockRejectedValue(new HttpFailure('POST', status));
    await cardPayments.settle();
    const now = vi.spyOn(clock, 'now').mockReturnValue(clock.now() + days * 86_400_000);
    await cardPayments.settle();
    now.mockRestore();
    expect(await left()).toBe(Number(isKept));
  },
);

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
