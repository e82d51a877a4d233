// The page on which the signed-in driver chooses a new password.
import { LockKeyhole } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { session } from '../../services/session';
import { Button, ButtonRow } from '../../ui/fields/Button';
import { Form } from '../../ui/fields/Form';
import type { ScreenProps } from '../../ui/pages/Pages';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import css from './EditPassword.module.css';
import { _EditPasswordState } from './EditPassword.state';
import { AccountName, PasswordField, RulesPanel } from './PasswordFields';

export default observer(({ page }: ScreenProps<'EditPassword'>) => {
  const state = useOwnState(_EditPasswordState, page);
  const { password } = state;
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <TopBar title={t('Mot de passe')} />
        <Form className={css.form} submit={state.submit}>
          <header className={css.head}>
            <span>
              <LockKeyhole aria-hidden />
            </span>
            <h2>{t('Sécurisez votre compte')}</h2>
            <p>{t('Choisissez un mot de passe fort')}</p>
          </header>
          <AccountName phone={session.user?.tel} />
          <PasswordField entry={password.entry} label={t('Nouveau mot de passe')} />
          <RulesPanel password={password} />
          <PasswordField entry={password.confirmation} label={t('Confirmer le mot de passe')} />
          <ButtonRow>
            <Button look="outline" onClick={() => nav.close(page)}>
              {t('Annuler')}
            </Button>
            <Button type="submit">{t('Suivant')}</Button>
          </ButtonRow>
        </Form>
      </main>
    </ConnectionGuard>
  );
});
