// Language, guides, videos, rating and terms of the app, and the way to delete one's account.
import { CircleHelp, FileText, Play, Star, Trash2 } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { failureText } from '../../flow/errors';
import { AccountDeletion } from '../../tasks/leave-account';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import { links } from '../../phone/links';
import { Entries, Entry } from '../../ui/cards/Entries';
import type { ScreenProps } from '../../ui/pages/Pages';
import { DeletionQuestion } from '../../ui/pages/LeavingQuestions';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import { LanguageMenu } from './LanguageMenu';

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
      <Entries>
        <LanguageMenu isEntry />
        <Entry icon={CircleHelp} title={t('Comment ça marche ?')} onClick={() => void nav.push('HowItWorks')} />
        <Entry icon={Play} title={t('Nos vidéos')} onClick={() => links.open(settings.tiktok)} />
        <Entry icon={Star} title={t("Noter l'appli")} onClick={() => links.open(settings.storePage)} />
        <Entry icon={FileText} title={t("Conditions d'utilisation")} onClick={() => void nav.push('AboutCguPage')} />
        <Entry icon={Trash2} title={t('Supprimer mon compte')} isDangerous onClick={deletion.ask} />
      </Entries>
      <DeletionQuestion deletion={deletion} />
    </main>
  );
});
