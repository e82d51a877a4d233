// What stands below each other between the bar and the foot of a page, and scrolls there.
import type { HTMLAttributes } from 'react';
import css from './Column.module.css';

export const Column = ({ className = '', ...rest }: HTMLAttributes<HTMLDivElement>) => (
  <div {...rest} className={`${css.column} ${className}`} />
);
