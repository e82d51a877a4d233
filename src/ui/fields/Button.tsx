// The app's buttons: high enough for a thumb, and readable in the sun.
import type { ButtonHTMLAttributes, ReactNode } from 'react';
import css from './Button.module.css';

interface Props extends ButtonHTMLAttributes<HTMLButtonElement> {
  look?: 'main' | 'outline' | 'refuse' | 'plain' | 'danger' | 'text';
  wide?: boolean;
}

export const Button = ({ look = 'main', wide, className = '', type = 'button', ...rest }: Props) => (
  <button
    {...rest}
    type={type}
    className={`${css.button} ${className}`}
    data-look={look}
    data-wide={wide || undefined}
  />
);

/** Side by side, each as wide as the others; one alone takes the whole line. */
export const ButtonRow = ({ children }: { children: ReactNode }) => <div className={css.row}>{children}</div>;
