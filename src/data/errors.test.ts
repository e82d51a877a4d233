import { expect, test, vi } from 'vitest';
import { ErrorUtils } from './errors';
import { HttpFailure } from './http';

vi.spyOn(console, 'warn').mockImplementation(() => {});

const general = 'Une erreur est survenue.';
const refused = (status?: number, body?: unknown) => new HttpFailure('POST /auth', status, body);
const taken = { message: 'Ce numéro est déjà pris.' };

test.each([
  ['handleLoginError', refused(404), "Cet utilisateur n'existe pas."],
  ['handleLoginError', refused(400, taken), 'Identifiants incorrects. Veuillez réessayer.'],
  ['handleLoginError', refused(401, taken), general],
  ['handleLoginError', refused(), general],
  ['handleSigninError', refused(400, taken), taken.message],
  ['handleSigninError', refused(409, taken), taken.message],
  ['handleSigninError', refused(422, taken), taken.message],
  ['handleSigninError', refused(409, {}), general],
  ['handleSigninError', refused(500, taken), general],
  ['handleSigninError', new TypeError('no record'), general],
  ['getErrorMessage', refused(500, taken), taken.message],
  ['getErrorMessage', refused(400, { message: ['Trop lourd.', 'Trop petit.'] }), 'Trop lourd. Trop petit.'],
  ['getErrorMessage', refused(413, '<html>'), general],
  ['getErrorMessage', refused(), general],
  ['getErrorMessage', new TypeError('no record'), general],
] as const)('%s says of %s: %s', (name, failure, text) => {
  expect(ErrorUtils[name](failure)).toBe(text);
});
