// The app's buttons: high enough for a thumb, and readable in the sun.
import type { ButtonHTMLAttributes } from 'react';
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
