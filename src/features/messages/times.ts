// The times that stand beside messages and notifications, without a day.
import { Stamp } from '../../lib/stamp';
import { translation } from '../../lib/translation';

/** By the phone's clock; nothing for what is no date. */
export const timeOf = (date: unknown): string =>
  date instanceof Date ? Stamp.local(date).format(translation.locale, { timeStyle: 'short' }) : '';
