// Language, guides, videos, rating and terms of the app, and the way to delete one's account.
import { CircleHelp, FileText, Play, Star, Trash2, TriangleAlert } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import { links } from '../../phone/links';
import { Button } from '../../ui/fields/Button';
import type { ScreenProps } from '../../ui/pages/Pages';
import { ModernDialog } from '../../ui/pages/ModernDialog';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import css from './AboutPage.module.css';
import { _AboutPageState } from './AboutPage.state';
import { LanguageMenu } from './LanguageMenu';

const Entry = ({ icon: Icon, title, onTap }: { icon: LucideIcon; title: string; onTap: () => void }) => (
  <li>
    <button type="button" onClick={onTap}>
      <Icon aria-hidden />
      {title}
    </button>
  </li>
);

const red = { color: 'var(--red)', borderColor: 'var(--red)' };

const Question = ({ state }: { state: _AboutPageState }) => (
  <ModernDialog
    title={t('Suppression de compte')}
    onClose={state.closeQuestion}
    actions={[
      <Button key="yes" look="outline" style={red} onClick={state.deleteAccount}>
        {t('OUI')}
      </Button>,
      <Button key="no" onClick={state.closeQuestion}>
        {t('NON')}
      </Button>,
    ]}
  >
    <TriangleAlert className={css.warning} aria-hidden />
    <p className={css.question}>{t('Cette action est irréversible. Voulez-vous vraiment supprimer votre compte ?')}</p>
  </ModernDialog>
);

export default observer(({ page }: ScreenProps<'AboutPage'>) => {
  const state = useOwnState(_AboutPageState, page);
  return (
    <main className={css.page}>
      <TopBar title={t('A propos')} />
      <ul className={css.entries}>
        <li>
          <LanguageMenu />
        </li>
        <Entry icon={CircleHelp} title={t('Comment ça marche ?')} onTap={() => void nav.push('HowItWorks')} />
        <Entry icon={Play} title={t('Nos vidéos')} onTap={() => links.open(settings.tiktok)} />
        <Entry icon={Star} title={t("Noter l'appli")} onTap={() => links.open(settings.storePage)} />
        <Entry icon={FileText} title={t("Conditions d'utilisation")} onTap={() => void nav.push('AboutCguPage')} />
        <Entry icon={Trash2} title={t('Supprimer mon compte')} onTap={state.askToDelete} />
      </ul>
      {state.isAsking && <Question state={state} />}
    </main>
  );
});
