// A white card headed by a picture and what it is about.
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import css from './TitledCard.module.css';

export const TitledCard = ({
  icon: Icon,
  title,
  children,
}: {
  icon: LucideIcon;
  title: string;
  children: ReactNode;
}) => (
  <section className={css.card}>
    <h2>
      <Icon aria-hidden />
      {title}
    </h2>
    {children}
  </section>
);
