// The app's dialog: a white panel with the logo over its top edge, a title, a body and a row of buttons.
import type { ReactNode } from 'react';
import { bindMarks } from '../../lib/formats';
import css from './ModernDialog.module.css';
import shade from './Dialogs.module.css';
import { Layer } from './Frame';
import { Logo } from './Logo';

interface Content {
  title: string;
  message?: string;
  /** The buttons. */
  actions?: ReactNode;
  children?: ReactNode;
}

export const ModernPanel = ({ title, message, actions, children }: Content) => (
  <div className={css.frame} role="dialog" aria-modal aria-label={title}>
    <div className={css.disc}>
      <Logo />
    </div>
    <div className={css.panel}>
      <h2 className={css.title}>{bindMarks(title)}</h2>
      <div className={css.body}>
        {message && <p className={css.message}>{bindMarks(message)}</p>}
        {children}
      </div>
      {actions && <div className={css.actions}>{actions}</div>}
    </div>
  </div>
);

interface Props extends Content {
  /** The back key, or a tap beside the panel where `outside` allows it. */
  onClose: () => void;
  outside?: boolean;
}

/** The dialog with content of its own, shown as long as it is drawn. */
export const ModernDialog = ({ onClose, outside = true, ...content }: Props) => (
  <Layer back={onClose}>
    <div className={shade.shade} onClick={event => outside && event.target === event.currentTarget && onClose()}>
      <ModernPanel {...content} />
    </div>
  </Layer>
);
