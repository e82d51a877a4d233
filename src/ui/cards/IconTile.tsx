// An icon on a light green ground, at the head of a row, a card or a figure.
import type { LucideIcon } from 'lucide-react';
import css from './IconTile.module.css';

export const IconTile = ({ icon: Icon, size }: { icon: LucideIcon; size: number }) => (
  <Icon className={css.tile} size={size} style={{ padding: size * 0.22 }} aria-hidden />
);
