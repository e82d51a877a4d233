// The lines of the wallet as the page shows them.
import { fullDay } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import { isObject } from '../../records/codec';
import type { Json } from '../../records/codec';
import { Transaction } from '../../records/money';

export interface Line extends Transaction {
  date: Stamp;
}

/** A line that cannot be read, or has no date, is left out alone. */
export function readLine(line: Json): Line[] {
  const date = isObject(line) && typeof line.date === 'string' && Stamp.parse(line.date);
  try {
    // The trip that it is about is shown nowhere, and need not be readable.
    if (date) return [{ ...Transaction.fromJson({ ...line, trajet: null, reservation: null }), date }];
    console.warn('A line of the wallet without a date was left out.');
  } catch (error) {
    console.warn(`A line of the wallet was left out. ${String(error)}`);
  }
  return [];
}

/** By the phone's clock, in French: "mer., 06/03/2024 00h30". */
export function timeText(date: Stamp): string {
  const at = date.toLocal();
  const weekday = at.format('fr-FR', { weekday: 'short' });
  return `${weekday}, ${fullDay(at)} ${at.toTime().replace(':', 'h')}`;
}
