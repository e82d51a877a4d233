// A white card with a single line that its page is about; `strong` makes a figure in it large.
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import css from './Headline.module.css';
import { IconTile } from './IconTile';

export const Headline = ({ icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <p className={css.headline}>
    <IconTile icon={icon} size={44} />
    {children}
  </p>
);
