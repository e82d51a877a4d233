// The entries of a menu page: each a card with an icon, what it leads to, and an arrow.
import { ChevronRight } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import type { ButtonHTMLAttributes, ReactNode } from 'react';
import css from './Entries.module.css';
import { IconTile } from './IconTile';

export const Entries = ({ children }: { children: ReactNode }) => <ul className={css.entries}>{children}</ul>;

interface Props extends ButtonHTMLAttributes<HTMLButtonElement> {
  icon: LucideIcon;
  title: string;
  /** What it does cannot be taken back. */
  isDangerous?: boolean;
}
export const Entry = ({ icon, title, isDangerous, ...button }: Props) => (
  <li>
    <button type="button" data-dangerous={isDangerous} {...button}>
      <IconTile icon={icon} size={48} />
      {title}
      <ChevronRight aria-hidden />
    </button>
  </li>
);
