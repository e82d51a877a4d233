// How the platform writes hours on tickets.
import { twoDigits } from '../../../lib/formats';
import type { Stamp } from '../../../lib/stamp';

/** The time of a ticket, on a clock of twelve hours: 14:05 gives "02:05". */
export const hourText = (date: Stamp): string => twoDigits(date.hour % 12 || 12) + date.toTime().slice(2);
