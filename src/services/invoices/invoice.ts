// What an invoice says, before it is drawn, and how its amounts, dates and people are written.
import { couperTexteAvecTailleMax, realText, roundAmount } from '../../lib/formats';
import type { User } from '../../records/account';

/** A text after its label, which is printed bold. */
export interface Line {
  label: string;
  text: string;
}

export interface Invoice {
  ids: (number | undefined)[];
  party: { name: string; lines: string[] };
  /** At the left, and one perhaps at the right. */
  dates: [Line, Line?];
  seats?: Line | undefined;
  /** The places of a ride, or whoever owns a rented vehicle. */
  cards: { departure: Line[]; arrival: Line[] } | { owner: Line[] };
  columns: string[];
  rows: string[][];
  totals: Line[];
  total: string;
}

/** An amount that may have decimals shows them, even when it has none. */
export const realFcfa = (amount: number): string => `${realText(roundAmount(amount))} fcfa`;

/** A value without which there can be no invoice. */
export function needed<T>(value: T | undefined | null, name: string): T {
  if (value === undefined || value === null) throw new Error(`No invoice without ${name}`);
  return value;
}

const joined = (...parts: (string | undefined)[]): string => parts.filter(Boolean).join(' ');
export const phoneOf = ({ indicatifTel = '', tel = '' }: Partial<Pick<User, 'indicatifTel' | 'tel'>>): string =>
  indicatifTel + tel;

/** Whom the invoice is for: name, phone number and e-mail address. */
export function partyOf(user: User): Invoice['party'] {
  const phone = needed(user.indicatifTel, 'a dialling code') + needed(user.tel, 'a phone number');
  const name = couperTexteAvecTailleMax(joined(user.lastname, user.firstname), 20);
  return { name, lines: [phone, needed(user.email, 'an e-mail address')] };
}
