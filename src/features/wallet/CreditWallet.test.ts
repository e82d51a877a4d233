import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { goToSignIn } from '../../flow/home';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userCreditProvider } from '../../holders/UserCreditProvider';
import { cardVendor } from '../../phone/card-vendor';
import { lock } from '../../phone/lock';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { DemandeCourse } from '../../records/ride';
import { cardPayments } from '../../services/card-payments';
import { session } from '../../services/session';
import { stripeProvider } from '../../services/StripeProvider';
import { _CreditWalletState } from './CreditWallet.state';
import type { Way } from './ways';

const phone = simulatePhone();
stripeProvider.publishableKey = 'pk';
vi.spyOn(console, 'warn').mockImplementation(() => {});
const begun = vi.spyOn(repository, 'creditWalletByStripe');
const told = vi.spyOn(repository, 'updateWalletTransactionInfo');

const driver = (id: number) => User.fromJson({ id, tokenSalt: `token ${id}` });
const box = {} as HTMLElement;
const soon = () => new Promise(done => setTimeout(done, 1));

function openTopUp() {
  void nav.restart('Wallet');
  void nav.push('CreditWallet', { idWallet: 3 });
  const state = new _CreditWalletState(nav.top as Page<'CreditWallet'>);
  state.choose('stripe');
  state.amount.pick(1000);
  return state;
}

beforeEach(async () => {
  phone.card.state = 'paid';
  begun.mockReset().mockResolvedValue({ result: { id: 7, intent: { id: 'pi_7', client_secret: 'secret' } } });
  told.mockReset().mockResolvedValue();
  await session.start(driver(1));
});

test('taps at any moment begin one card payment', async () => {
  const { alone } = lock;
  // A browser takes its time to answer.
  vi.spyOn(lock, 'alone').mockImplementationOnce((name, work) =>
    soon()
      .then(soon)
      .then(() => alone(name, work)),
  );
  const state = openTopUp();
  for (let tap = 0; tap < 20; tap++) {
    state.begin();
    await soon();
  }
  expect(begun).toHaveBeenCalledTimes(1);
  state.card!.mount(box);
  await Promise.all([state.card!.pay(), state.card!.pay()]);
  await vi.waitFor(() => expect(nav.top!.name).toBe('CreditWalletSuccess'));
  expect(told.mock.calls.map(([{ statut, montant }]) => [statut, montant])).toEqual([['PAYER', 1000]]);
});

test('a card is not charged on a phone that would forget it with the app', async () => {
  vi.spyOn(repository, 'keepsCardPayments').mockReturnValueOnce(false);
  const state = openTopUp();
  state.begin();
  await vi.waitFor(() => expect(messages.current?.text).toMatch(/^Une erreur est survenue/));
  expect([state.card, begun.mock.calls.length]).toEqual([undefined, 0]);
});

test('a card that is charged while its driver is signed out and another signs in is credited to the first', async () => {
  const state = openTopUp();
  state.begin();
  await vi.waitFor(() => expect(state.card).toBeDefined());
  state.card!.mount(box);
  const paying = state.card!.pay();
  await session.end();
  goToSignIn();
  await paying;
  await session.start(driver(2));
  await cardPayments.settle();
  expect(told).not.toHaveBeenCalled();
  await session.start(driver(1));
  await cardPayments.settle();
  expect(told.mock.calls.map(([{ statut, idWallet }]) => [statut, idWallet])).toEqual([['PAYER', 3]]);
});

test('a card that is charged slowly is credited, also when an accepted ride has closed the page meanwhile', async () => {
  phone.card.state = 'unpaid';
  let charge = () => {};
  const pay = () => new Promise<{ state: 'paid' }>(done => (charge = () => done({ state: 'paid' })));
  vi.spyOn(cardVendor, 'open').mockImplementationOnce((_box, _secret, _language, { ready }) => {
    ready();
    return { pay, close() {} };
  });
  const state = openTopUp();
  state.begin();
  await vi.waitFor(() => expect(state.card).toBeDefined());
  state.card!.mount(box);
  void state.card!.pay();
  await phone.tick(0);
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  await phone.tick(70_000);
  expect(told).not.toHaveBeenCalled();
  phone.card.state = 'paid';
  charge();
  await phone.tick(0);
  expect(told.mock.calls.map(([{ statut }]) => statut)).toEqual(['PAYER']);
});

test.each([
  ['has closed the page', () => void nav.clearTo('HomePage', { start: 'INSIDE' })],
  ['lies over it', () => void nav.push('DetailsCourses', { travelRequest: DemandeCourse.fromJson({ id: 3 }) })],
])('the driver of a ride that %s hears that a charged card has topped up the wallet', async (_, ride) => {
  let hear = () => {};
  told.mockReturnValueOnce(new Promise(done => (hear = done)));
  const state = openTopUp();
  state.begin();
  await vi.waitFor(() => expect(state.card).toBeDefined());
  state.card!.mount(box);
  await state.card!.pay();
  await vi.waitFor(() => expect(told).toHaveBeenCalled());
  messages.close(messages.current?.id ?? 0);
  ride();
  hear();
  await phone.tick(0);
  expect(messages.current?.text).toBe('Votre portefeuille a été rechargé de 1000 FCFA.');
});

test.each([
  ['begun', () => vi.spyOn(cardVendor, 'load'), 0],
  ['credited', () => told, 1],
])(
  'a card payment that is still to be %s when its driver signs out is none of the next one',
  async (_, step, begins) => {
    let goOn = () => {};
    const slow = step().mockReturnValueOnce(new Promise(done => (goOn = done)));
    const state = openTopUp();
    state.begin();
    await phone.tick(0);
    state.card?.mount(box);
    void state.card?.pay();
    await vi.waitFor(() => expect(slow).toHaveBeenCalled());
    await session.start(driver(2));
    goToSignIn();
    messages.close(messages.current?.id ?? 0);
    goOn();
    await phone.tick(0);
    expect([begun.mock.calls.length, messages.current]).toEqual([begins, undefined]);
  },
);

test('a card payment that a ride cuts off before the card is typed does not stay pending', async () => {
  let begin = () => {};
  const answer = { result: { id: 7, intent: { id: 'pi_7', client_secret: 'secret' } } };
  begun.mockReturnValueOnce(new Promise(done => (begin = () => done(answer))));
  openTopUp().begin();
  await vi.waitFor(() => expect(begun).toHaveBeenCalled());
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  begin();
  await vi.waitFor(() => expect(told.mock.calls.map(([{ statut }]) => statut)).toEqual(['ERROR']));
});

test('a checkout that does not come has moved no money: the driver pays in another way without a question', async () => {
  vi.spyOn(repository, 'creditWalletByFedaPay').mockRejectedValueOnce(new HttpFailure('POST /x', 503));
  const momo = vi.spyOn(repository, 'creditWalletByMoMo').mockResolvedValue({ status: 200 });
  const state = openTopUp();
  for (const way of ['fedapay', 'momo'] as const) {
    state.choose(way);
    state.begin();
    userCreditProvider.phone.number.type('0161000001');
    state.confirmNumber();
    await phone.tick(0);
    if (way === 'fedapay') expect(messages.current?.text).toBe('Échec de la transaction.');
  }
  expect([momo.mock.calls.length, nav.top!.name]).toEqual([1, 'CreditWalletSuccess']);
});

test('whoever does not wait for the operator is not led back to a form that would pay a second time', async () => {
  const tmoney = vi.spyOn(repository, 'creditWalletByTmoney').mockResolvedValue({ result: { status: 'PENDING' } });
  const state = openTopUp();
  state.choose('tmoney');
  state.begin();
  await phone.tick(0);
  nav.back();
  if (nav.top!.name === 'CreditWallet') state.begin();
  await phone.tick(0);
  expect([tmoney.mock.calls.length, nav.top!.name]).toEqual([1, 'Wallet']);
});

const WAIT = 'Veuillez patienter...';
test.each<[Way, Way, string, string]>([
  ['stripe', 'tmoney', 'the same page', WAIT],
  ['tmoney', 'stripe', 'the same page', `Demande de recharge de 1000 FCFA : ${WAIT}`],
  ['tmoney', 'stripe', 'a new page', `Demande de recharge de 1000 FCFA : ${WAIT}`],
])('while %s pays, "Recharger" by %s on %s only brings back the hidden wait', async (first, then, where, message) => {
  const never = () => new Promise<never>(() => {});
  begun.mockImplementation(never);
  const tmoney = vi.spyOn(repository, 'creditWalletByTmoney').mockReset().mockImplementation(never);
  let state = openTopUp();
  state.choose(first);
  state.begin();
  await phone.tick(0);
  nav.back();
  if (where === 'a new page') state = openTopUp();
  state.choose(then);
  state.amount.pick(2000);
  state.begin();
  await phone.tick(0);
  expect(nav.top!.dialogs).toMatchObject([{ kind: 'wait', message }]);
  expect(begun.mock.calls.length + tmoney.mock.calls.length).toBe(1);
});
