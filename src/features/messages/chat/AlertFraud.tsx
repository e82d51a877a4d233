// The rules that protect people who write to each other; read before each conversation.
import { CreditCard, Link2Off, LockKeyhole, PhoneOff, ShieldCheck } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { nav } from '../../../flow/navigator';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { Column } from '../../../ui/pages/Column';
import type { ScreenProps } from '../../../ui/pages/Pages';
import css from './AlertFraud.module.css';

const rules = [
  [PhoneOff, 'red', 'Ne pas envoyer votre numéro de téléphone dans la discussion'],
  [CreditCard, 'green', 'Payez votre trajet uniquement sur notre appli et nulle part ailleurs'],
  [Link2Off, 'amber', "N'ouvrez jamais des liens envoyés par les conducteurs pour tranférer de l'argent"],
  [
    LockKeyhole,
    'blue',
    "Payez uniquement la réservation de votre covoiturage ou autopartage dans l'application pour garantir le suivi et la sécurisation de votre expérience",
  ],
] as const;

export default observer(({ page }: ScreenProps<'AlertFraud'>) => {
  useEffect(() => {
    // The button alone leads on.
    page.onBack = () => true;
  }, [page]);
  return (
    <main className={css.page}>
      <Column className={css.text}>
        <ShieldCheck className={css.shield} aria-hidden />
        <h1>{t('Aidez-nous à mieux vous protéger')}</h1>
        <p>{t('Protégez-vous en respectant les règles décrites ci-dessous :')}</p>
        <ul>
          {rules.map(([Icon, colour, text]) => (
            <li key={colour} data-colour={colour}>
              <Icon aria-hidden />
              {t(text)}
            </li>
          ))}
        </ul>
        <p className={css.note}>
          {t('NB : Le non respect de ces conditions implique definitivement la suppression de votre compte')}
        </p>
      </Column>
      <Button wide onClick={() => nav.close(page)}>
        {t("C'est compris")}
      </Button>
    </main>
  );
});
