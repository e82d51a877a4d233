// A message in a conversation: the driver's own at the right, the others' at the left.
import type { ReactNode } from 'react';
import css from './Bubble.module.css';

interface Props {
  /** Without it the message is somebody else's. */
  isOwn?: boolean;
  /** Who speaks, where that is not told otherwise: a picture beside the bubble, whose corner then points to it. */
  face?: ReactNode;
  /** Stands small at the end: the time, and whether it has been read. */
  foot?: ReactNode;
  children: ReactNode;
}

export const Bubble = ({ isOwn = false, face, foot, children }: Props) => (
  <div className={css.line} data-own={isOwn || undefined}>
    {face && <span className={css.face}>{face}</span>}
    <div className={css.bubble} data-faced={Boolean(face) || undefined}>
      {children}
      {foot && <footer>{foot}</footer>}
    </div>
  </div>
);
