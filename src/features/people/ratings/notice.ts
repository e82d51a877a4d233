// What a notice says of the trip or rental that it asks about. The platform writes ids as numbers or as texts, and may leave
// anything out.
import { Stamp } from '../../../lib/stamp';
import { translation } from '../../../lib/translation';

export type Notice = Readonly<Record<string, unknown>>;

export function idIn(value: unknown): number | undefined {
  const id = typeof value === 'string' && value.trim() ? Number(value) : value;
  return Number.isInteger(id) ? (id as number) : undefined;
}
export const textIn = (value: unknown): string | undefined => (typeof value === 'string' && value ? value : undefined);
/** By the phone's clock: a day of the driver's does not begin at midnight in Greenwich. */
export const momentIn = (value: unknown): Stamp | undefined =>
  value instanceof Date ? Stamp.local(value) : Stamp.parse(textIn(value) ?? '')?.toLocal();

/** "5 mars 2026" */
export const dateText = (date: Stamp): string =>
  date.format(translation.locale, { day: 'numeric', month: 'short', year: 'numeric' });
