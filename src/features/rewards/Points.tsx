// What a prize costs.
import { Star } from 'lucide-react';
import css from './Points.module.css';

export const Points = ({ count = 0 }: { count: number | undefined }) => (
  <span className={css.points}>
    <Star aria-hidden />
    {count} points
  </span>
);
