// The driver's points on a round scale, from red to green.
import css from './Gauge.module.css';

const [LOW, HIGH] = [-100, 1000];
const BANDS = [
  [0, '#be1622'],
  [100, '#e5a2a7'],
  [500, '#11458e'],
  [HIGH, '#00983a'],
] as const;
const MARKS = Array.from({ length: 12 }, (_, index) => LOW + index * 100);

/** In degrees, clockwise from the right; the scale is open below. */
const angleOf = (points: number) => 130 + ((points - LOW) / (HIGH - LOW)) * 280;
const at = (points: number, radius: number) => {
  const angle = (angleOf(points) * Math.PI) / 180;
  return [Math.cos(angle) * radius, Math.sin(angle) * radius] as const;
};
const arc = (from: number, to: number) =>
  `M${at(from, 100)}A100 100 0 ${Number(angleOf(to) - angleOf(from) > 180)} 1 ${at(to, 100)}`;

export const Gauge = ({ points }: { points: number }) => (
  <svg className={css.gauge} viewBox="-120 -112 240 198">
    {BANDS.map(([to, colour], index) => (
      <path key={to} d={arc(BANDS[index - 1]?.[0] ?? LOW, to)} style={{ stroke: colour }} />
    ))}
    {MARKS.map(mark => {
      const [x, y] = at(mark, 76);
      return (
        <g key={mark}>
          <path d={`M${at(mark, 92)}L${at(mark, 87)}`} />
          <text x={x} y={y}>
            {mark}
          </text>
        </g>
      );
    })}
    <path
      className={css.needle}
      d="M0-4L47 0L0 4Z"
      transform={`rotate(${angleOf(Math.min(HIGH, Math.max(LOW, points)))})`}
    />
    <circle r="7" />
    <text className={css.points} y="45">
      {points} point.s
    </text>
  </svg>
);
