// The green head of the password pages: the way back, and what the page is about.
import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import { t } from '../../lib/translation';
import { Palms } from './Palm';
import css from './RecoveryFrame.module.css';

interface Props {
  onBack: () => void;
  head: ReactNode;
  children: ReactNode;
}

export const RecoveryFrame = ({ onBack, head, children }: Props) => (
  <main className={css.frame}>
    <header className={css.head}>
      <Palms />
      <button type="button" className={css.back} aria-label={t('Retour')} onClick={onBack}>
        <ArrowLeft aria-hidden />
      </button>
      {head}
    </header>
    <div className={css.sheet}>{children}</div>
  </main>
);
