// Language, guides, videos, rating and terms of the app, and the way to delete one's account.
import { CircleHelp, FileText, Play, Star, Trash2 } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { failureText } from '../../flow/errors';
import { AccountDeletion } from '../../flow/leave-account';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import { links } from '../../phone/links';
import type { ScreenProps } from '../../ui/pages/Pages';
import { DeletionQuestion } from '../../ui/pages/LeavingQuestions';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import css from './AboutPage.module.css';
import { LanguageMenu } from './LanguageMenu';

const Entry = ({ icon: Icon, title, onTap }: { icon: LucideIcon; title: string; onTap: () => void }) => (
  <li>
    <button type="button" onClick={onTap}>
      <Icon aria-hidden />
      {title}
    </button>
  </li>
);

/** What this page says of a deletion. */
const told = {
  wait: () => t('Suppression du compte en cours ...'),
  succeeded: () => showMessage(t('Votre compte a été supprimé.')),
  failed: (error: unknown) => {
    console.warn(String(error));
    return showMessage(failureText(error, {}));
  },
};

export default observer(({ page }: ScreenProps<'AboutPage'>) => {
  const deletion = useOwnState(AccountDeletion, page, told);
  return (
    <main>
      <TopBar title={t('A propos')} />
      <ul className={css.entries}>
        <li>
          <LanguageMenu />
        </li>
        <Entry icon={CircleHelp} title={t('Comment ça marche ?')} onTap={() => void nav.push('HowItWorks')} />
        <Entry icon={Play} title={t('Nos vidéos')} onTap={() => links.open(settings.tiktok)} />
        <Entry icon={Star} title={t("Noter l'appli")} onTap={() => links.open(settings.storePage)} />
        <Entry icon={FileText} title={t("Conditions d'utilisation")} onTap={() => void nav.push('AboutCguPage')} />
        <Entry icon={Trash2} title={t('Supprimer mon compte')} onTap={deletion.ask} />
      </ul>
      <DeletionQuestion deletion={deletion} />
    </main>
  );
});
