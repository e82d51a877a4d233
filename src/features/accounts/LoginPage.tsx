// The sign-in screen.
import { FingerprintPattern } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { Form } from '../../ui/fields/Form';
import type { ScreenProps } from '../../ui/pages/Pages';
import { GlowingCommandButton } from '../../ui/fields/GlowingCommandButton';
import { useOwnState } from '../../ui/pages/Frame';
import { PhoneField } from '../../ui/fields/PhoneField';
import { AccountFrame } from './AccountFrame';
import css from './LoginPage.module.css';
import { _LoginPageState } from './LoginPage.state';
import { PasswordField } from './PasswordFields';

export default observer(({ page }: ScreenProps<'LoginPage'>) => {
  const state = useOwnState(_LoginPageState, page);
  return (
    <AccountFrame>
      <Form className={css.form} submit={state.signIn}>
        <h1>{t('Connexion')}</h1>
        <PhoneField phone={state.phone} autoComplete="username" />
        <PasswordField entry={state.password} label={t('Mot de passe')} autoComplete="current-password" />
        <GlowingCommandButton type="submit">{t('Connexion')}</GlowingCommandButton>
      </Form>
      <footer className={css.footer}>
        {state.isRemembered && (
          <button
            type="button"
            className={css.finger}
            aria-label={t('Se connecter par empreinte digitale')}
            onClick={state.authenticateByBio}
          >
            <FingerprintPattern aria-hidden />
          </button>
        )}
        <Button look="text" onClick={() => void nav.push('ForgotPasswordPage')}>
          {t('Mot de passe oublié ?')}
        </Button>
        <hr />
        <button type="button" className={css.join} onClick={() => void nav.push('SignupPage', {}, 'instant')}>
          {t('Nouveau sur Kavindo ? ')}
          <strong>{t("S'inscrire")}</strong>
        </button>
      </footer>
    </AccountFrame>
  );
});
