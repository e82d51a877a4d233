// The head of a sheet: what it is about, and the way out.
import type { ReactNode } from 'react';
import { CloseButton } from '../fields/CloseButton';
import css from './SheetHead.module.css';

interface Props {
  title: string;
  onClose: () => void;
  /** It cannot be left just now. */
  isHeld?: boolean | undefined;
  children?: ReactNode;
}
export const SheetHead = ({ title, onClose, isHeld, children }: Props) => (
  <header className={css.head}>
    <div>
      <h2>{title}</h2>
      {children}
    </div>
    <CloseButton disabled={isHeld} onClick={onClose} />
  </header>
);
