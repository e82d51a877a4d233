// The times that stand beside messages and notifications, without a day.
import { Stamp } from '../../lib/stamp';
import { translation } from '../../lib/translation';

const written = (date: Stamp) => date.format(translation.locale, { timeStyle: 'short' });

/** By the phone's clock; nothing for what is no date. */
export const timeOf = (date: unknown): string => (date instanceof Date ? written(Stamp.local(date)) : '');
/** By the clock of UTC. */
export const utcTimeOf = (date: unknown): string =>
  date instanceof Date ? written(new Stamp(date.getTime(), true)) : '';
