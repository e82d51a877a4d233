import { beforeEach, expect, test, vi } from 'vitest';
import { cardVendor } from './card-vendor';

const SECRET = 'pi_1_secret_of_the_payment';
const lost = { error: { type: 'api_connection_error', message: 'Le service ne répond pas.' } };

const library = vi.hoisted(() => ({
  elements: vi.fn(() => ({ create: () => ({ on() {}, mount() {}, destroy() {} }) })),
  confirmPayment: vi.fn(),
  retrievePaymentIntent: vi.fn(),
}));
vi.mock('@stripe/stripe-js/pure', () => ({ loadStripe: async () => library }));
vi.stubGlobal('window', { Stripe: {} });
vi.useFakeTimers();

const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
const on = { ready() {}, failed() {} };
const openFields = () => cardVendor.open({} as HTMLElement, SECRET, 'fr', on);

beforeEach(() => cardVendor.load('pk'));

test.each([
  { later: 'succeeded', state: 'paid' },
  { later: 'requires_payment_method', state: 'unpaid' },
  { later: 'processing', state: 'open' },
])('a card that left before the line broke is $state once the vendor calls it $later', async ({ later, state }) => {
  let status = 'requires_payment_method';
  library.retrievePaymentIntent.mockImplementation(async () => ({ paymentIntent: { status } }));
  library.confirmPayment.mockResolvedValue(lost);
  const ends = Promise.all([openFields().pay(), cardVendor.end(SECRET)]);
  await vi.advanceTimersByTimeAsync(3000);
  status = later;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await ends).toEqual([{ state, fault: lost.error.message }, state]);
});

test('what the library says of a wrong secret is not repeated', async () => {
  const quote = () => {
    throw new Error(`You specified: ${SECRET}`);
  };
  library.retrievePaymentIntent.mockImplementation(quote);
  library.confirmPayment.mockImplementation(async () => quote());
  await openFields().pay();
  library.elements.mockImplementationOnce(quote);
  const faults = [await cardVendor.end(SECRET).catch(String), await Promise.resolve().then(openFields).catch(String)];
  expect(faults).toEqual([expect.stringMatching(/^Error/), expect.stringMatching(/^Error/)]);
  expect(String([faults, warn.mock.calls])).not.toContain(SECRET);
});
