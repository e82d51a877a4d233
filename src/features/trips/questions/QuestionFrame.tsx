// How a question about a carpool trip looks: what is asked, what there is to choose, and the way on at the lower edge.
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { Foot } from '../../../ui/pages/Foot';
import css from './QuestionFrame.module.css';

interface Props {
  title: string;
  text?: string;
  /** The buttons at the lower edge; a question that is answered by its first tap has none. */
  foot?: ReactNode;
  children: ReactNode;
}

export const QuestionFrame = ({ title, text, foot, children }: Props) => (
  <>
    <div className={css.scroll}>
      <header className={css.head}>
        <h1>{title}</h1>
        {text && <p>{text}</p>}
      </header>
      {children}
    </div>
    {foot && <Foot>{foot}</Foot>}
  </>
);

interface NextProps {
  onClick: () => unknown;
  disabled?: boolean;
  /** Grey, but open: there was nothing to choose. */
  isQuiet?: boolean;
}
export const Next = observer(({ onClick, disabled, isQuiet }: NextProps) => (
  <Button wide look={isQuiet ? 'plain' : 'main'} disabled={disabled} onClick={() => void onClick()}>
    {t('Suivant')}
  </Button>
));
