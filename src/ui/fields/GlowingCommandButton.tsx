// The one button of a page that calls to act: full width, with a slow glow around it.
import type { ButtonHTMLAttributes } from 'react';
import { Button } from './Button';
import css from './GlowingCommandButton.module.css';

interface Props extends ButtonHTMLAttributes<HTMLButtonElement> {
  look?: 'main' | 'danger';
}

export const GlowingCommandButton = (props: Props) => <Button {...props} wide className={css.glowing} />;
