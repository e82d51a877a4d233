// What a driver asks about the account itself: that there is one, its password, and its end.
import { HttpFailure, mayHaveArrived } from '../../data/http';
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import type { User } from '../../records/account';
import { session } from '../session';
import { kind } from './kind';

type Newcomer = Parameters<typeof repository.signUpVtc>[0];

const enter = ({ indicatifTel, tel, password }: Newcomer): Promise<User> =>
  repository.loginWithHeroku({ username: indicatifTel + tel, password });

/** Whether there is an account that this password opens. */
async function signIn(newcomer: Newcomer): Promise<User | false> {
  try {
    return await enter(newcomer);
  } catch (error) {
    if (mayHaveArrived(error)) throw error;
    return false;
  }
}

/** Makes an account and signs in with it. */
export const signUp = kind({
  name: 'signIn.signUp',
  to: ({ indicatifTel = '', tel = '' }) => indicatifTel + tel,
  // The home shell asks new members for a referral code, also those for whom the phone closes the app before they are in.
  prepare: () => repository.setCodeParrainageUi(),
  async call(newcomer: Newcomer): Promise<User> {
    await repository.signUpVtc(newcomer).catch(async error => {
      // Without a network an earlier sending may have arrived all the same.
      if (error instanceof HttpFailure && !error.isLost) await repository.resetCodeParrainageUi();
      throw error;
    });
    return enter(newcomer);
  },
  find: signIn,
  thing: ({ indicatifTel, tel }) => t('Compte du {tel}', { tel: `${indicatifTel} ${tel}` }),
  isSecret: true,
});

export const passwordChange = kind({
  name: 'signIn.passwordChange',
  mayRepeat: true,
  call: (given: { idUser: number; password: string }) => repository.editPassword(given),
  thing: () => t('Nouveau mot de passe'),
  isSecret: true,
});

/** Has the code sent that proves whose account a forgotten password belongs to. */
export const code = kind({
  name: 'signIn.code',
  to: ({ indicatif = '', telephone = '' }) => indicatif + telephone,
  mayRepeat: true,
  call: (given: Parameters<typeof repository.newPasswordForgotten>[0]) => repository.newPasswordForgotten(given),
  thing: () => t('Envoi du code'),
  isSecret: true,
});

export const passwordReset = kind({
  name: 'signIn.passwordReset',
  mayRepeat: true,
  call: (given: Parameters<typeof repository.passwordRestore>[0]) => repository.passwordRestore(given),
  thing: () => t('Nouveau mot de passe'),
  isSecret: true,
});

export const deletion = kind({
  name: 'signIn.deletion',
  call: () => repository.deleteUserAccount(),
  /** Nobody is known by this session any more. */
  find: () =>
    repository.checkAccountValidate().then(
      () => false,
      (error: unknown) => {
        if (error instanceof HttpFailure && (error.asksForSignIn || error.status === 404)) return true;
        throw error;
      },
    ),
  /** The session ends with its account, wherever the driver is by then: the phone may have closed the app meanwhile. */
  async taken() {
    // Nobody can sign in with it any more, by fingerprint either.
    await repository.forgetSignIn();
    await session.end();
    session.endedElsewhere();
  },
  thing: () => t('Suppression de compte'),
});
