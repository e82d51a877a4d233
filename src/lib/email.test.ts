import { expect, test } from 'vitest';
import { EmailValidator } from './email';

const long = (length: number) => 'a'.repeat(length);
/** A valid address of this length. */
const ofLength = (length: number) => `${long(64)}@${`${long(62)}.`.repeat(2)}${long(length - 194)}.fr`;

const valid = [
  'kossi@exemple.bj',
  'a.b+c@exemple.bj',
  "o'neil{1}@exemple.bj",
  'élodie@café.bj',
  '"deux mots, \\" et plus"@exemple.bj',
  `${long(64)}@exemple.bj`,
  `"${long(62)}"@exemple.bj`,
  `a@${long(63)}.bj`,
  'a@b-c.123.1b',
  'a@b.c',
  'a@[10.0.0.1]',
  'a@[010.0.0.255]',
  'a@[IPv6:1:2:3:4:5:6:7:8]',
  'a@[iPV6:fe80::1]',
  'a@[IPv6:1:2:3:4:5:6:10.0.0.1]',
  'a@[IPv6:1::2:10.0.0.1]',
  ofLength(254),
];
const invalid = [
  '',
  'kossi',
  'kossi@',
  '@exemple.bj',
  'a b@exemple.bj',
  'a,b@exemple.bj',
  ' a@exemple.bj',
  'a@exemple.bj ',
  '.a@exemple.bj',
  'a.@exemple.bj',
  'a..b@exemple.bj',
  '"ouvert@exemple.bj',
  `${long(65)}@exemple.bj`,
  `"${long(63)}"@exemple.bj`,
  `a@${long(64)}.bj`,
  'a@exemple',
  'a@exemple.bj.',
  'a@exemple..bj',
  'a@-exemple.bj',
  'a@exemple-.bj',
  'a@exemple.bj2',
  'a@10.0.0.1',
  'a@[1.1.1.1]',
  'a@[10.0.0.256]',
  'a@[10.0.0.0001]',
  'a@[10.0.0.1]x',
  'a@[10.0.0.1',
  'a@[IPv6:1::2::3]',
  'a@[IPv6:1:2:3:4:5:6:7]',
  'a@[IPv6:12345::1]',
  'a@[IPv6:1:2:3:4:5:10.0.0.1]',
  'a@[IPv6:1:2:3:4:5::10.0.0.1]',
  ofLength(255),
];

test.each([...valid.map(text => [text, true] as const), ...invalid.map(text => [text, false] as const)])(
  '%j: %s',
  (text, fits) => {
    expect(EmailValidator.validate(text)).toBe(fits);
  },
);
