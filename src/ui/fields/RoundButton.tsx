// A round button that floats over a map or a list; its class says where.
import type { LucideIcon } from 'lucide-react';
import css from './RoundButton.module.css';

interface Props {
  icon: LucideIcon;
  label: string;
  className: string | undefined;
  /** White, beside the green ones that lead on. */
  isQuiet?: boolean;
  onClick: () => void;
}

export const RoundButton = ({ icon: Icon, label, className = '', isQuiet, onClick }: Props) => (
  <button
    type="button"
    className={`${css.round} ${className}`}
    data-quiet={isQuiet}
    aria-label={label}
    onClick={onClick}
  >
    <Icon aria-hidden />
  </button>
);
