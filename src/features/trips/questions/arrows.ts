// The arrows by which the driver of a regular trip sets its hour: up goes earlier, down later, each in its own column.
import type { Time } from './times';

export type Column = 'hour' | 'minute';
export type Arrow = 'up' | 'down';
export type Rule = (time: Time, column: Column, arrow: Arrow) => Time;

const FIVE = 5;
const QUARTER = 15;

const earlierHour = (hour: number) => (hour + 23) % 24;
/** On the steps of five minutes; one that lies between two of them begins at the end. */
const earlierMinute = (minute: number) => (minute % FIVE ? 55 : (minute + 55) % 60);

/** Both columns turn around at their ends. */
export const startArrows: Rule = ({ hour, minute }, column, arrow) => {
  if (column === 'hour') return { hour: arrow === 'up' ? earlierHour(hour) : (hour + 1) % 24, minute };
  if (arrow === 'up') return { hour, minute: earlierMinute(minute) };
  return { hour, minute: minute % FIVE ? 0 : (minute + FIVE) % 60 };
};

/** Later it goes by quarters of an hour, and stops at 23 h and at 45 min. */
export const returnArrows: Rule = (time, column, arrow) => {
  const { hour, minute } = time;
  if (arrow === 'up') return startArrows(time, column, arrow);
  if (column === 'minute') {
    const later = (Math.floor(minute / QUARTER) + 1) * QUARTER;
    return { hour, minute: later < 60 ? later : minute };
  }
  if (hour === 23) return time;
  return { hour: hour + 1, minute: minute % QUARTER ? 0 : minute };
};
