import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _SignupPageState } from './SignupPage.state';

beforeEach(() => session.end());

test('a corrected number is asked about at once, and the answer for the old one no longer counts', async () => {
  simulatePhone();
  const state = new _SignupPageState(new Page('SignupPage', {}));
  const answers: ((known: { exist: boolean }) => void)[] = [];
  vi.spyOn(repository, 'verifyUserExists').mockImplementation(() => new Promise(done => answers.push(done)));

  state.phone.number.type('0197000011');
  const first = state.submitPhone();
  state.phone.number.type('0197000012');
  const second = state.submitPhone();
  answers[0]!({ exist: false });
  await first;
  expect(state.currentStep).toBe(1);
  answers[1]!({ exist: false });
  await second;
  expect(state.currentStep).toBe(2);
});

test.each([
  ['goes back to an earlier step is signed in', '0197000011', 'HomePage', undefined],
  ['turns to another number hears of it', '0197000012', 'SignupPage', "Compte du +229 0197000011 : c'est fait."],
])('whoever %s once the account is made', async (_, number, shown, told) => {
  const phone = simulatePhone();
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('no network')));
  vi.spyOn(console, 'warn').mockReturnValue();
  let answer = () => {};
  vi.spyOn(repository, 'signUpVtc').mockReturnValue(new Promise(done => (answer = done)));
  const user = User.fromJson({ id: 7, tokenSalt: 'secret' });
  vi.spyOn(repository, 'loginWithHeroku').mockResolvedValue(user);
  void nav.clearTo('SignupPage');
  const state = new _SignupPageState(nav.top as Page<'SignupPage'>);
  state.phone.number.type('0197000011');
  state.currentStep = 3;
  const made = state.acceptTerms();
  // The first press hides "please wait".
  nav.back();
  nav.back();
  state.phone.number.type(number);
  answer();
  await made;
  await phone.tick(0);
  expect([nav.top?.name, messages.current?.text]).toEqual([shown, told]);
});

test.each([
  ['is made', undefined, "Compte du +229 0197000011 : c'est fait."],
  ['is made, though its reply was lost', new HttpFailure('POST'), "Compte du +229 0197000011 : c'est fait."],
  [
    'is refused',
    new HttpFailure('POST', 409, { message: 'Déjà utilisé.' }),
    'Compte du +229 0197000011 : Déjà utilisé.',
  ],
])('whoever leaves the page hears that their account %s', async (_, failure, told) => {
  const phone = simulatePhone();
  vi.spyOn(console, 'warn').mockReturnValue();
  const user = User.fromJson({ id: 7, tokenSalt: 'secret' });
  let answer = () => {};
  const answered = new Promise<void>(done => (answer = done));
  vi.spyOn(repository, 'signUpVtc').mockImplementation(async () => {
    await answered;
    if (failure) throw failure;
  });
  vi.spyOn(repository, 'loginWithHeroku').mockResolvedValue(user);
  void nav.clearTo('LandingPage');
  void nav.push('SignupPage');
  const page = nav.top as Page<'SignupPage'>;
  const state = new _SignupPageState(page);
  state.phone.number.type('0197000011');
  void state.acceptTerms();
  nav.close(page);
  answer();
  await phone.tick(0);
  expect([nav.top?.name, messages.current?.text]).toEqual(['LandingPage', told]);
});

const fails = (failure: HttpFailure) => () => Promise.reject(failure);
const offline = Object.assign(new HttpFailure('POST'), { wasOffline: true });
test.each<[string, answers: (() => Promise<void>)[], isCodeDue?: boolean]>([
  ['the phone closes the app before they are in', [() => new Promise(() => {})], true],
  ['the reply was lost, and another tap met no network', [fails(new HttpFailure('POST')), fails(offline)], true],
  ['the platform has refused them', [fails(new HttpFailure('POST', 409))]],
])('whether a new member is still to be asked for a referral code when %s', async (_, answers, isCodeDue) => {
  const phone = simulatePhone();
  const signUp = vi.spyOn(repository, 'signUpVtc');
  vi.spyOn(repository, 'loginWithHeroku').mockRejectedValue(offline);
  void nav.clearTo('SignupPage');
  const state = new _SignupPageState(nav.top as Page<'SignupPage'>);
  state.phone.number.type('0197000013');
  for (const answer of answers) {
    signUp.mockImplementationOnce(answer);
    void state.acceptTerms();
    await phone.tick(0);
  }
  expect(await repository.getCodeParrainageUi()).toBe(isCodeDue);
});

test('a registration whose reply was lost lets its driver in at the next "Suivant"', async () => {
  const phone = simulatePhone();
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('no network')));
  vi.spyOn(console, 'warn').mockReturnValue();
  const user = User.fromJson({ id: 7, tokenSalt: 'secret' });
  const signUp = vi
    .spyOn(repository, 'signUpVtc')
    .mockReset()
    .mockRejectedValueOnce(new HttpFailure('POST /auth/register/vtc'));
  const signIn = vi
    .spyOn(repository, 'loginWithHeroku')
    .mockRejectedValueOnce(new HttpFailure('POST /auth/login/zentaxi'))
    .mockResolvedValueOnce(user);
  void nav.clearTo('SignupPage');
  const state = new _SignupPageState(nav.top as Page<'SignupPage'>);
  state.phone.number.type('0197000011');
  state.password.entry.type('abcdefg1');
  state.agree(true);
  await state.acceptTerms();
  expect(messages.current?.text).toBe('Une erreur est survenue.');
  await state.acceptTerms();
  await phone.tick(0);
  expect(signUp).toHaveBeenCalledOnce();
  expect(signIn).toHaveBeenLastCalledWith({ username: '+2290197000011', password: 'abcdefg1' });
  expect(nav.top?.name).toBe('HomePage');
});

test.each([
  { leave: () => nav.back(), found: '' },
  // The phone has closed the app.
  { leave: () => {}, found: 'Dossou' },
])('after $leave the next one who signs up on this phone finds "$found"', async ({ leave, found }) => {
  const phone = simulatePhone();
  const open = () => {
    void nav.push('SignupPage');
    return new _SignupPageState(nav.top as Page<'SignupPage'>);
  };
  void nav.restart('LandingPage');
  const first = open();
  await phone.tick(0);
  first.name.type('Dossou');
  await phone.tick(0);
  leave();
  const next = open();
  await phone.tick(0);
  expect(next.name.text).toBe(found);
});
