// What a password must have: three rules at sign-up and for a change, stricter ones in place of a forgotten password.
import { t } from './translation';

export interface PasswordRule {
  name(): string;
  test(password: string, confirmation: string): boolean;
}

/** Letters are those of ASCII: one with an accent counts for nothing. */
const letter = /[a-z]/i;
const capital = /[A-Z]/;
const small = /[a-z]/;
const digit = /\d/;
const special = /[!@#$%^&*(),.?":{}|<>]/;
const minimum = 8;

const CustomLetterValidationRule: PasswordRule = {
  name: () => t('une lettre'),
  test: password => letter.test(password),
};
const CustomDigitOrSpecialCharacterValidationRule: PasswordRule = {
  name: () => t('Un caractère spécial / chiffre'),
  test: password => digit.test(password) || special.test(password),
};
const CustomMinCharactersValidationRule: PasswordRule = {
  name: () => t('{_numberOfCharacters} caractères au minimum', { _numberOfCharacters: minimum }),
  test: password => password.length >= minimum,
};

export const passwordRules: readonly PasswordRule[] = [
  CustomLetterValidationRule,
  CustomDigitOrSpecialCharacterValidationRule,
  CustomMinCharactersValidationRule,
];

export const strictPasswordRules: readonly PasswordRule[] = [
  { name: () => t('Au moins 8 caractères'), test: password => password.length >= minimum },
  { name: () => t('Au moins une majuscule'), test: password => capital.test(password) },
  { name: () => t('Au moins une minuscule'), test: password => small.test(password) },
  { name: () => t('Au moins un chiffre'), test: password => digit.test(password) },
  { name: () => t('Au moins un caractère spécial'), test: password => special.test(password) },
  {
    name: () => t('Les mots de passe correspondent'),
    test: (password, confirmation) => password !== '' && password === confirmation,
  },
];
