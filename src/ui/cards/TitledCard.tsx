// A white card headed by a picture and what it is about.
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { IconTile } from './IconTile';
import css from './TitledCard.module.css';

export const TitledCard = ({
  icon,
  title,
  count,
  children,
}: {
  icon: LucideIcon;
  title: string;
  count?: number;
  children: ReactNode;
}) => (
  <section className={css.card}>
    <h2>
      <IconTile icon={icon} size={38} />
      {title}
      {count !== undefined && <b>{count}</b>}
    </h2>
    {children}
  </section>
);
