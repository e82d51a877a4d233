// The seconds left for an answer, on a disc with spikes; its ring runs empty with them.
import { observer } from 'mobx-react-lite';
import css from './Countdown.module.css';
import { TIME } from './ShowCourseAppLaunch.state';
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

export const Countdown = observer(({ state: { remaining, answer } }: { state: _ShowCourseAppLaunchState }) => (
  <div
    className={css.countdown}
    role="timer"
    data-urgent={remaining > 0 && remaining <= 5}
    data-stopped={answer !== undefined}
  >
    <svg viewBox="-56 -56 112 112" aria-hidden>
      <circle r="50" fill="#fff" />
      <path d={CountdownClipper} fill="currentColor" />
      <circle className={css.ring} r="41" pathLength={TIME} strokeDashoffset={TIME - remaining} />
    </svg>
    <span key={remaining}>{remaining}</span>
  </div>
));
