// A coconut palm, drawn from the top of its trunk, and two of them as the shade of a green band.
import css from './Palm.module.css';

interface Props {
  x: number;
  y: number;
  size?: number;
  trunk: string;
  leaves: string;
}

export const Palm = ({ x, y, size = 1, trunk, leaves }: Props) => (
  <g transform={`translate(${x} ${y}) scale(${size})`}>
    <path d="M0 0Q-16 64-4 126" fill="none" stroke={trunk} strokeWidth="9" strokeLinecap="round" />
    <path
      d="M0 0Q-34-30-66 2-32-14 0 0ZM0 0Q-44-8-58 36-36 4 0 0ZM0 0Q28-34 62-6 28-16 0 0ZM0 0Q42-2 50 40 32 8 0 0ZM0 0Q-14-40-44-40-12-28 0 0ZM0 0Q12-42 42-40 12-30 0 0Z"
      fill={leaves}
    />
  </g>
);

export const Palms = () => (
  <svg className={css.palms} viewBox="0 0 412 205" preserveAspectRatio="xMidYMax slice" aria-hidden>
    <Palm x={62} y={92} size={1.2} trunk="#fff" leaves="#fff" />
    <Palm x={362} y={70} size={1.5} trunk="#fff" leaves="#fff" />
  </svg>
);
