// A year in twelve columns.
import { observer } from 'mobx-react-lite';
import { t, translation } from '../../lib/translation';
import css from './ColumnChart.module.css';

const MONTHS = ['Jan', 'Fév', 'Mar', 'Avr', 'Mai', 'Juin', 'Juil', 'Août', 'Sept', 'Oct', 'Nov', 'Déc'] as const;
/** The area of the columns, in the units of the drawing. */
const [LEFT, WIDTH, HEIGHT] = [40, 304, 280];
const SLOT = WIDTH / MONTHS.length;
const DIGIT = 8.2;

/** Round values for the axis, five at most and a whole number apart: up to 17,500 these are 0, 5,000, 10,000 and 15,000. */
function stepsUpTo(highest: number): number[] {
  const least = Math.max(1, highest / 4.99);
  const power = 10 ** Math.floor(Math.log10(least));
  const step = [1, 2, 5, 10].map(factor => factor * power).find(step => step >= least)!;
  return Array.from({ length: Math.floor(highest / step) + 1 }, (_, index) => index * step);
}

export const ColumnChart = observer(({ values, colour }: { values: readonly number[]; colour: string }) => {
  const highest = Math.max(1, ...values);
  // The highest column leaves room for its own value, which stands upright on it.
  const unit = (HEIGHT - 10 - DIGIT * String(highest).length) / highest;
  const short = new Intl.NumberFormat(translation.locale, { notation: 'compact' });
  const months = MONTHS.map((month, index) => ({ name: t(month), value: values[index]!, x: (index + 0.5) * SLOT }));
  return (
    <svg
      className={css.chart}
      viewBox={`0 0 ${LEFT + WIDTH} 328`}
      role="img"
      aria-label={months.map(({ name, value }) => `${name} ${value}`).join(', ')}
    >
      <g transform={`translate(${LEFT} ${HEIGHT})`} fill={colour}>
        {stepsUpTo(HEIGHT / unit).map(step => (
          <g key={step} transform={`translate(0 ${-step * unit})`}>
            <path d={`M0 0H${WIDTH}`} />
            <text x="-5" textAnchor="end">
              {short.format(step)}
            </text>
          </g>
        ))}
        {months.map(({ name, value, x }) => (
          <g key={name} transform={`translate(${x})`}>
            <rect x="-8" y={-HEIGHT} width="16" height={HEIGHT} style={{ scale: `1 ${(value * unit) / HEIGHT}` }} />
            <text transform={`translate(0 ${-value * unit - 5}) rotate(-90)`}>{value}</text>
            <text transform="translate(4 12) rotate(-45)" textAnchor="end">
              {name}
            </text>
          </g>
        ))}
      </g>
    </svg>
  );
});
