// The sun or the moon behind a trip card, by the time of day at which the trip begins.
import type { DayPeriod } from '../../lib/day-period';
import css from './PeriodBackground.module.css';

const rays = [0, 45, 90, 135, 180, 225, 270, 315].map(turn => (
  <path key={turn} d="M48 6v12" transform={`rotate(${turn} 48 48)`} />
));
const crescent = 'M58 12a37 37 0 1 0 27 52 31 31 0 0 1-27-52Z';

const pictures = {
  morning: (
    <g stroke="#ffab40" strokeWidth="7" fill="#ffab40">
      <circle cx="48" cy="48" r="19" strokeWidth="0" />
      {rays}
    </g>
  ),
  noon: (
    <g stroke="#ff9800" strokeWidth="9" strokeLinecap="round" fill="#ff9800">
      <circle cx="48" cy="48" r="21" strokeWidth="0" />
      {rays}
    </g>
  ),
  evening: <path d={crescent} fill="#e65100" stroke="#e65100" strokeWidth="8" strokeLinejoin="round" />,
  night: <path d={crescent} fill="#3f51b5" />,
};

export const PeriodBackground = ({ period }: { period: DayPeriod }) => (
  <svg className={css.picture} data-period={period} viewBox="0 0 96 96" aria-hidden>
    {pictures[period]}
  </svg>
);
