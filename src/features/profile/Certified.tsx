// The green shield, and who watches over what the driver tells.
import { ShieldCheck } from 'lucide-react';
import type { CSSProperties } from 'react';
import css from './Certified.module.css';

interface Props {
  text: string;
  typed?: number;
}

export const Certified = ({ text, typed = 0 }: Props) => (
  <p className={css.line}>
    <ShieldCheck aria-hidden />
    <span data-typed={typed > 0 || undefined} style={{ '--letters': text.length, '--times': typed } as CSSProperties}>
      {text}
    </span>
  </p>
);
