// A white card headed by a picture and what it is about.
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import css from './TitledCard.module.css';

export const TitledCard = ({
  icon: Icon,
  title,
  count,
  children,
}: {
  icon: LucideIcon;
  title: string;
  /** How many there are of what it lists. */
  count?: number;
  children: ReactNode;
}) => (
  <section className={css.card}>
    <h2>
      <Icon aria-hidden />
      {title}
      {count !== undefined && <b>{count}</b>}
    </h2>
    {children}
  </section>
);
