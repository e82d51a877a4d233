// The back-end calls of a driver who is not signed in yet: sign-in, registration, a forgotten password.
import { User } from '../../records/account';
import { flag, RecordError, required } from '../../records/codec';
import { createClient } from '../http';
import { done, json, members, often, post, repeatable } from '../operation';
import type { Result } from '../operation';

/** A phone number and its dialling code with "+". */
interface Phone {
  telephone: string;
  indicatif: string;
}

/** Whether somebody uses the number or address already; without a clear answer nobody may go on with it. */
const exists = members({ exist: required(flag()) });

/** Without its token an account opens no session. */
const signedIn: Result<User> = {
  read(body) {
    const user = User.fromJson(body);
    if (!user.tokenSalt) throw new RecordError('the account comes without a token');
    return user;
  },
};

export const signIn = {
  // Sign-in and registration
  verifyUserExists: often(post('/auth/exist', json<{ phoneCode: string; tel: string }>(), exists)),
  verifyEmailExists: often(post('/auth/exist-mail', json<{ email: string }>(), exists)),
  loginWithHeroku: repeatable(
    post('/auth/login/zentaxi', json<{ username: string; indicatifTel?: string; password: string }>(), signedIn),
  ),
  signUpVtc: repeatable(
    post(
      '/auth/register/vtc',
      json<{
        lastname: string;
        firstname: string;
        email: string;
        tel: string;
        indicatifTel: string;
        password: string;
      }>(),
      done,
    ),
  ),

  // Password
  newPasswordForgotten: repeatable(post('/password-forgotten', json<Phone & { mode: 'sms' | 'whatsapp' }>(), done)),
  verifyPasswordForgotten: repeatable(post('/verify-code', json<Phone & { code: string }>(), done)),
  passwordRestore: repeatable(post('/auth/password-restore', json<Phone & { newPassword: string }>(), done)),
};

/** For the sign-in page, which so brings the calls and records of no other subject. */
export const signInClient = createClient(signIn);
