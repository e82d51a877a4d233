// Tests in which order the account is completed, and when the driver is reminded of the wallet.
import { observable, runInAction } from 'mobx';
import { afterEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import { Stamp } from '../../lib/stamp';
import type { TYPE_OF_START } from '../../lib/kinds';
import { preferences } from '../../phone/store';
import { simulatePhone } from '../../phone/simulated';
import { AccountValidation, AutoMoto, User } from '../../records/account';
import { WalletResponse } from '../../records/money';
import { OfferData } from '../../records/offer';
import { UserDetailsObject } from '../../records/statistics';
import { permissionsService } from '../../services/PermissionsService';
import { session } from '../../services/session';
import { Checks, isWalletLow } from './checks';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const validation = vi.spyOn(repository, 'checkAccountValidate');
const details = vi.spyOn(repository, 'getPersonDetails').mockResolvedValue(UserDetailsObject.fromJson({ id: 7 }));
vi.spyOn(repository, 'getUserAuto').mockResolvedValue(AutoMoto.fromJson({}));
const subscription = vi.spyOn(repository, 'haveAbonnementValide').mockResolvedValue({ abonnement_actif: false });
const wallet = vi.spyOn(repository, 'getUserWallet');
const valid = {
  preference: true,
  profil: true,
  vehicule: true,
  photo_profil: 'valide',
  photo_cni: 'valide',
  photo_automoto: 'valide',
};
const answer = (account: object) => validation.mockResolvedValue(AccountValidation.fromJson({ ...valid, ...account }));
const purse = (solde: number, solde_minimum = 0) =>
  wallet.mockResolvedValue(WalletResponse.fromJson({ wallet: { id: 1, solde }, solde_minimum }));

async function open(start: TYPE_OF_START = 'INSIDE') {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start });
  const checks = new Checks(nav.top as Page<'HomePage'>);
  void checks.start();
  await phone.tick(0);
  return checks;
}

afterEach(async () => {
  await session.end();
  await repository.resetCodeParrainageUi();
  await preferences.remove('credit_wallet_remin');
  wallet.mockReset();
});

test('what is missing is asked for in turn, again while it is missing, and the wallet comes last', async () => {
  const missing = { preference: false, profil: false, vehicule: false, photo_cni: 'rejetee' };
  answer(missing);
  purse(300);
  const checks = await open();
  expect(nav.top?.name).toBe('PreferencesUpdaterPage');

  /** The screen on top closes, after it has saved these members. */
  const close = async (saved: object) => {
    answer(Object.assign(missing, saved));
    await userProvider.checkAccountValidate();
    nav.close(nav.top!);
    await phone.tick(0);
    return nav.top?.name;
  };
  const before = nav.top;
  expect(await close({})).toBe('PreferencesUpdaterPage');
  expect(nav.top).not.toBe(before);
  expect(await close({ preference: true })).toBe('ForceUpdateProfilIdentity');
  expect(await close({ profil: true })).toBe('ForceUpdateAutoMoto');
  expect(await close({ vehicule: true })).toBe('ImagesRequestPage');
  expect(wallet).not.toHaveBeenCalled();
  expect(await close({ photo_cni: 'valide' })).toBe('HomePage');
  expect(checks.lowBalance).toBe(300);
});

test('whoever has opened the app by a notification, which asks for the same again, is led to what is missing', async () => {
  const answers: (() => void)[] = [];
  const missing = AccountValidation.fromJson({ ...valid, photo_cni: 'rejetee' });
  const ask = () => new Promise<AccountValidation>(done => answers.push(() => done(missing)));
  validation.mockImplementationOnce(ask).mockImplementationOnce(ask);
  await open();
  void userProvider.checkAccountValidate();
  for (const answer of answers) {
    answer();
    await phone.tick(0);
  }
  expect(nav.top?.name).toBe('ImagesRequestPage');
});

test('a ride offer that came first is not covered', async () => {
  answer({ photo_cni: 'en attente' });
  validation.mockImplementationOnce(async () => {
    void nav.push('ShowCourseAppLaunch', OfferData.fromJson({ docId: 'a', courseId: 5, courseInfo: { id: 5 } }));
    return AccountValidation.fromJson({ ...valid, photo_cni: 'en attente' });
  });
  await open();
  expect(nav.top?.name).toBe('ShowCourseAppLaunch');
  nav.close(nav.top!);
  await phone.tick(0);
  expect(nav.top?.name).toBe('ImagesRequestPage');
});

test('a ride accepted above one of its screens comes first, and the shell reads the account again', async () => {
  answer({ photo_cni: 'rejetee' });
  const reread = vi.fn();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  const riding = observable.box(false);
  void new Checks(nav.top as Page<'HomePage'>, () => !riding.get(), reread).start();
  await phone.tick(0);
  expect([nav.top?.name, reread.mock.calls.length]).toEqual(['ImagesRequestPage', 0]);
  runInAction(() => riding.set(true));
  nav.close(nav.top!);
  await phone.tick(0);
  expect([nav.top?.name, reread.mock.calls.length]).toEqual(['HomePage', 1]);
});

test('nor is one by the permissions gate', async () => {
  const gate = vi.fn(async () => phone.permit('microphone', 'granted'));
  permissionsService.openGate = gate;
  phone.permit('microphone', 'denied');
  answer({});
  void nav.clearTo('HomePage', { start: 'LOGIN' });
  const checks = new Checks(nav.top as Page<'HomePage'>);
  void nav.push('ShowCourseAppLaunch', OfferData.fromJson({ docId: 'b', courseId: 5, courseInfo: { id: 5 } }));
  void checks.start();
  await phone.tick(0);
  expect(gate).not.toHaveBeenCalled();
  nav.close(nav.top!);
  await phone.tick(0);
  expect(gate).toHaveBeenCalledOnce();
});

test('nothing is asked of a driver before it is known that they have no ride', async () => {
  answer({ preference: false });
  await repository.setCodeParrainageUi();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  const riding = observable.box(true);
  const checks = new Checks(nav.top as Page<'HomePage'>, () => !riding.get());
  void checks.start();
  await phone.tick(5000);
  expect([checks.codePrompt, nav.pages.length]).toEqual([undefined, 1]);
  runInAction(() => riding.set(false));
  await phone.tick(0);
  checks.codePrompt!.close();
  await phone.tick(0);
  expect(nav.top?.name).toBe('PreferencesUpdaterPage');
});

test('a record that cannot be read ends the walk without a word', async () => {
  answer({ profil: false });
  details.mockRejectedValueOnce(new Error('no reply'));
  await open();
  expect(nav.pages).toHaveLength(1);
});

test.each<[balance: number, minimum: number, due: boolean, low: boolean]>([
  [-1, 0, false, true],
  [0, 0, true, true],
  [0, 0, false, false],
  [499, 0, true, true],
  // Within the small balances only the date counts.
  [499, 1000, false, false],
  [500, 0, true, false],
  [700, 1000, false, true],
  [1000, 1000, true, false],
])('a balance of %i with a minimum of %i and the reminder due: %s', (balance, minimum, due, low) => {
  expect(isWalletLow(balance, minimum, due)).toBe(low);
});

test('nobody is asked to pay again while what they have just paid is on its way, though the app was closed since', async () => {
  answer({});
  purse(-300);
  expect((await open()).lowBalance).toBe(-300);
  await repository.awaitMoney();
  expect((await open()).lowBalance).toBeUndefined();
  await phone.tick(300_000);
  expect((await open()).lowBalance).toBe(-300);
});

test('a subscription spares the reminder, and putting it off holds for the shell that opens then', async () => {
  answer({});
  purse(300);
  subscription.mockResolvedValueOnce({ abonnement_actif: true });
  expect((await open()).lowBalance).toBeUndefined();

  const checks = await open();
  expect(checks.lowBalance).toBe(300);
  await checks.putOff();
  expect(nav.top?.needs).toEqual({ start: 'INSIDE', reminded: true });
  const date = Stamp.parse((await preferences.get<string>('credit_wallet_remin'))!)!;
  expect(Math.round((date.ms - Stamp.local().ms) / 86_400_000)).toBe(4);
  const next = new Checks(nav.top as Page<'HomePage'>);
  await next.start();
  expect(next.lowBalance).toBeUndefined();
});

test.each<['openWallet' | 'credit', above: number | undefined, pay: () => unknown, after: number | undefined]>([
  ['openWallet', 300, () => {}, 300],
  ['openWallet', 300, () => purse(5300), undefined],
  ['openWallet', 300, () => repository.awaitMoney(), undefined],
  ['openWallet', 300, () => wallet.mockRejectedValue(new Error('no reply')), 300],
  ['credit', undefined, () => {}, undefined],
])('by %s the wallet opens, and the reminder beneath says %s until the driver has paid', async (...given) => {
  const [way, above, pay, after] = given;
  answer({});
  purse(300);
  const checks = await open();
  void checks[way]();
  await phone.tick(0);
  expect([nav.top?.name, checks.lowBalance]).toEqual(['Wallet', above]);
  await pay();
  nav.close(nav.top!);
  await phone.tick(0);
  expect(checks.lowBalance).toBe(after);
});

test('nobody asks for the balance of a driver who signs out from the wallet above the reminder', async () => {
  answer({});
  purse(300);
  const checks = await open();
  void checks.openWallet();
  await phone.tick(0);
  wallet.mockClear();
  void nav.restart('LoginPage');
  await phone.tick(0);
  expect(wallet).not.toHaveBeenCalled();
});

test.each<[TYPE_OF_START, owed: boolean, asked: boolean]>([
  ['REGISTER', true, true],
  ['LOGIN', true, true],
  ['LOGIN', false, false],
  ['CODEPARRAINAGE', true, false],
])('started by %s, a code still owed: %s, the driver is asked for it: %s', async (start, owed, asked) => {
  answer({ preference: false });
  if (owed) await repository.setCodeParrainageUi();
  const checks = await open(start);
  expect(checks.codePrompt !== undefined).toBe(asked);
  expect(nav.pages).toHaveLength(asked ? 1 : 2);
  checks.codePrompt?.close();
  await phone.tick(0);
  expect(checks.codePrompt).toBeUndefined();
  expect(nav.pages.map(page => page.name)).toEqual(['HomePage', 'PreferencesUpdaterPage']);
  expect(await repository.getCodeParrainageUi()).toBe(owed && !asked ? true : undefined);
});

test.each<[TYPE_OF_START, again: boolean]>([
  ['REGISTER', false],
  ['LOGIN', true],
])(
  'when the phone closes the app before the code is entered, a shell started by %s asks again: %s',
  async (...given) => {
    const [start, again] = given;
    answer({});
    await repository.setCodeParrainageUi();
    expect((await open(start)).codePrompt).toBeDefined();
    expect((await open()).codePrompt !== undefined).toBe(again);
  },
);
