// Tells that it has worked: a tick, what has come of it, and the way home.
import { CircleCheck, House } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { goHome } from '../../flow/home';
import { t } from '../../lib/translation';
import { Button } from '../fields/Button';
import css from './Success.module.css';

interface Props {
  title: string;
  text: string;
  /** Where the way home leads, if not simply to a new home screen. */
  onHome?: () => void;
  /** White, with the way home right below the words. */
  isPlain?: boolean;
  /** What it is about, under the title. */
  children?: ReactNode;
}

export const Success = observer(({ title, text, onHome = () => goHome(), isPlain, children }: Props) => (
  <div className={css.success} data-plain={isPlain}>
    {!isPlain && (
      <div className={css.discs} aria-hidden>
        <i />
        <i />
        <i />
      </div>
    )}
    <div className={css.words}>
      <span className={css.tick}>
        <CircleCheck aria-hidden />
      </span>
      <h2>{title}</h2>
      {children}
      <p>{text}</p>
    </div>
    <Button wide onClick={onHome}>
      {isPlain && <House aria-hidden />}
      {t('Retour au menu principal')}
    </Button>
  </div>
));
