// The bar at the top of most pages: back, title and what the page puts at its end.
import { ArrowLeft } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { usePage } from './Frame';
import { Spinner } from './Spinner';
import css from './TopBar.module.css';

interface Props {
  /** Left out where something else stands in its place. */
  title?: string;
  /** A light runs over the title. */
  isShining?: boolean;
  /** What the arrow does, where it is not simply going back. */
  onBack?: () => void;
  children?: ReactNode;
}

interface BarButtonProps {
  label: string;
  icon: LucideIcon;
  className?: string | undefined;
  onClick: () => void;
  /** What it opens is still on its way. */
  isComing?: boolean;
}
export const BarButton = ({ label, icon: Icon, className = '', onClick, isComing = false }: BarButtonProps) =>
  isComing ? (
    <span className={css.button}>
      <Spinner size={22} />
    </span>
  ) : (
    <button type="button" className={`${css.button} ${className}`} aria-label={label} onClick={onClick}>
      <Icon aria-hidden />
    </button>
  );

export function TopBar({ title, isShining, onBack, children }: Props) {
  const page = usePage();
  return (
    <header className={css.bar}>
      <BarButton label={t('Retour')} icon={ArrowLeft} onClick={onBack ?? (() => nav.close(page))} />
      {title && <h1 data-shining={isShining}>{title}</h1>}
      {children}
    </header>
  );
}
