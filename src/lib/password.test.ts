import { expect, test } from 'vitest';
import { passwordRules, strictPasswordRules } from './password';

/** The rules that a password breaks. */
const broken = (rules: typeof passwordRules, password: string, confirmation = password) =>
  rules.filter(rule => !rule.test(password, confirmation)).map(rule => rule.name());

const LETTER = 'une lettre';
const OTHER = 'Un caractère spécial / chiffre';
const EIGHT = '8 caractères au minimum';

test.each([
  ['abcdefg1', []],
  ['abcdefg!', []],
  ['ABCDEFG"', []],
  ['abcdefgh', [OTHER]],
  ['abcdefg_', [OTHER]],
  ['abcdefg-', [OTHER]],
  ['abcdefg ', [OTHER]],
  ['éèàùçêôî1', [LETTER]],
  ['12345678', [LETTER]],
  ['abc1!', [EIGHT]],
  ['', [LETTER, OTHER, EIGHT]],
])('%j at sign-up breaks %j', (password, names) => {
  expect(broken(passwordRules, password)).toEqual(names);
});

const CAPITAL = 'Au moins une majuscule';
const SMALL = 'Au moins une minuscule';
const DIGIT = 'Au moins un chiffre';
const SPECIAL = 'Au moins un caractère spécial';
const SAME = 'Les mots de passe correspondent';

test.each([
  ['Abcdefg1!', 'Abcdefg1!', []],
  ['abcdefg1!', 'abcdefg1!', [CAPITAL]],
  ['Ébcdefg1!', 'Ébcdefg1!', [CAPITAL]],
  ['ABCDEFG1!', 'ABCDEFG1!', [SMALL]],
  ['Abcdefgh!', 'Abcdefgh!', [DIGIT]],
  ['Abcdefg12', 'Abcdefg12', [SPECIAL]],
  ['Abcdefg1_', 'Abcdefg1_', [SPECIAL]],
  ['Abc1!', 'Abc1!', ['Au moins 8 caractères']],
  ['Abcdefg1!', 'abcdefg1!', [SAME]],
  ['Abcdefg1!', 'Abcdefg1! ', [SAME]],
  ['', '', ['Au moins 8 caractères', CAPITAL, SMALL, DIGIT, SPECIAL, SAME]],
])('%j, repeated as %j, in place of a forgotten password breaks %j', (password, confirmation, names) => {
  expect(broken(strictPasswordRules, password, confirmation)).toEqual(names);
});
