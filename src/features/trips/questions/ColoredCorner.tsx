// Marks a card by a red corner with a small sign in it, such as a lock.
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import css from './ColoredCorner.module.css';

export const ColoredCorner = ({ icon: Icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <div className={css.marked}>
    {children}
    <div className={css.corner}>
      <Icon aria-hidden />
    </div>
  </div>
);
