// The seconds left for an answer, on a disc with spikes.
import { observer } from 'mobx-react-lite';
import css from './Countdown.module.css';
import type { _ShowCourseAppLaunchState } from './ShowCourseAppLaunch.state';

const point = (radius: number, angle: number) =>
  `${(radius * Math.cos(angle)).toFixed(2)} ${(radius * Math.sin(angle)).toFixed(2)}`;

const EIGHTH = Math.PI / 4;
const RADIUS = 47.5;
/** A disc with eight short spikes. */
const CountdownClipper = [
  `M${RADIUS} 0A${RADIUS} ${RADIUS} 0 1 1 ${-RADIUS} 0A${RADIUS} ${RADIUS} 0 1 1 ${RADIUS} 0Z`,
  ...Array.from({ length: 8 }, (_, spike) => {
    const angle = spike * EIGHTH;
    return `M${point(RADIUS, angle - 0.1)}L${point(RADIUS * 1.15, angle)}L${point(RADIUS, angle + 0.1)}Z`;
  }),
].join('');

/** As on a clock, the quarters larger. */
const dots = Array.from({ length: 12 }, (_, hour) => (
  <circle key={hour} cx="52" r={hour % 3 ? 1.5 : 2.5} transform={`rotate(${hour * 30})`} />
));

export const Countdown = observer(({ state }: { state: _ShowCourseAppLaunchState }) => (
  <div className={css.countdown} role="timer">
    <svg viewBox="-56 -56 112 112" aria-hidden>
      <circle r="50" fill="#fff" />
      <path d={CountdownClipper} fill="currentColor" />
      <circle className={css.ring} r="41.5" />
      <g className={css.dots}>{dots}</g>
    </svg>
    <span>{state.remaining}</span>
  </div>
));
