// What sign-in and sign-up have in common: the green band with the logo, the language menu and the help button.
import { CircleQuestionMark } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Floating } from '../../ui/pages/Floating';
import { Logo } from '../../ui/pages/Logo';
import css from './AccountFrame.module.css';
import { LanguageMenu } from './LanguageMenu';
import { Palms } from './Palm';

export const AccountFrame = observer(({ children }: { children: ReactNode }) => (
  <main className={css.frame}>
    <div className={css.page}>
      <header className={css.band}>
        <Palms />
        <Logo white />
      </header>
      <div className={css.sheet}>
        <LanguageMenu />
        {children}
      </div>
    </div>
    <Floating left="100% / 1.3" top="var(--height) / 2.8" glow="var(--red)">
      <button type="button" className={css.help} aria-label={t('Aide')} onClick={() => void nav.push('SignConfigHow')}>
        <CircleQuestionMark aria-hidden />
      </button>
    </Floating>
  </main>
));
