import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import type { Question } from '../../flow/dialogs';
import { goHome } from '../../flow/home';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userCreditProvider } from '../../holders/UserCreditProvider';
import { simulatePhone } from '../../phone/simulated';
import { errands } from '../../services/errands/errands';
import { withdrawal } from '../../services/errands/wallet';
import { _CreditWalletState } from './CreditWallet.state';
import { _RetraitWalletState } from './RetraitWallet.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockImplementation(() => {});

const failure = (status?: number) => new HttpFailure('POST /wallet', status);

function withdraw(amount = 1000) {
  void nav.push('RetraitWallet', { solde: 5000 });
  const state = new _RetraitWalletState(nav.top as Page<'RetraitWallet'>);
  state.amount.pick(amount);
  void state.send();
  return state;
}

test('a driver who asks for another amount reads which one may be on its way, and can leave it at that', async () => {
  void nav.clearTo('Wallet');
  const call = vi.spyOn(repository, 'demandeRetrait').mockRejectedValueOnce(failure(500));
  withdraw(2000);
  await phone.tick(0);
  withdraw(500);
  expect(nav.top!.dialogs).toMatchObject([{ title: 'Demande de retrait de 2000 FCFA' }]);
  (nav.top!.dialogs[0] as Question).answer();
  await phone.tick(0);
  expect(call).toHaveBeenCalledTimes(1);
  errands.drop(withdrawal, {});
});

test('a driver who has typed another amount meanwhile reads what they wait for, and what is paid out', async () => {
  let answer = () => {};
  const call = vi.spyOn(repository, 'demandeRetrait').mockReset();
  call.mockReturnValueOnce(new Promise(done => (answer = done)));
  const state = withdraw(500);
  await phone.tick(0);
  // Hides the wait dialog.
  nav.back();
  state.amount.pick(2000);
  void state.send();
  expect(nav.top!.dialogs).toMatchObject([{ message: 'Demande de retrait de 500 FCFA : Veuillez patienter...' }]);
  answer();
  await phone.tick(0);
  expect([call.mock.calls, state.isTaken, state.amount.amount]).toEqual([[[{ montant: 500 }]], false, 2000]);
  expect(messages.current?.text).toMatch(/^Demande de retrait de 500 FCFA : c'est fait/);
});

const topUp = (way: 'momo' | 'tmoney') => () => {
  void nav.push('CreditWallet', { idWallet: 3 });
  const state = new _CreditWalletState(nav.top as Page<'CreditWallet'>);
  state.choose(way);
  state.amount.pick(1000);
  state.begin();
  if (way === 'tmoney') return;
  userCreditProvider.phone.number.type('0161000001');
  state.confirmNumber();
};
const refused = Promise.reject(failure(409));
refused.catch(() => {});

test.each([
  [
    'a withdrawal',
    () => withdraw(),
    'demandeRetrait',
    Promise.resolve(),
    "Demande de retrait de 1000 FCFA : c'est fait.",
  ],
  ['a refused withdrawal', () => withdraw(), 'demandeRetrait', refused, /retrait de 1000 FCFA : ce n'est pas fait/],
  ['a top-up', topUp('momo'), 'creditWalletByMoMo', { status: 200 }, "Demande de recharge de 1000 FCFA : c'est fait."],
  [
    'a refused top-up',
    topUp('tmoney'),
    'creditWalletByTmoney',
    { result: { status: 'ERROR' } },
    "Demande de recharge de 1000 FCFA : ce n'est pas fait. Veuillez recommencer.",
  ],
  [
    'a top-up without its status',
    topUp('tmoney'),
    'creditWalletByTmoney',
    {},
    /recharge de 1000 FCFA : ce n'est pas fait/,
  ],
] as const)('%s is told also to a driver whom a ride has led home meanwhile', async (_, pay, call, answer, said) => {
  void nav.clearTo('Wallet');
  let release = () => {};
  const sent = vi
    .spyOn(repository, call)
    .mockReset()
    .mockImplementation(async () => {
      await new Promise<void>(done => (release = done));
      return answer as never;
    });
  pay();
  await phone.tick(0);
  expect(sent).toHaveBeenCalledOnce();
  goHome();
  release();
  await phone.tick(0);
  expect(messages.current?.text).toMatch(said);
});

test.each(['RetraitWallet', 'Inbox'] as const)(
  'a withdrawal that may be on its way is told as such on %s',
  async name => {
    void nav.clearTo('Wallet');
    vi.spyOn(repository, 'demandeRetrait').mockRejectedValueOnce(failure(503));
    withdraw();
    if (name === 'Inbox') void nav.push(name);
    await phone.tick(0);
    const said = "Demande de retrait de 1000 FCFA : c'est peut-être déjà fait. Vérifiez avant de recommencer.";
    expect([nav.top?.name, messages.current?.text]).toEqual([name, said]);
  },
);
