// The welcome page of somebody who is not signed in.
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { remembered } from '../../data/store/remembered';
import { nav } from '../../flow/navigator';
import { appProvider } from '../../holders/AppProvider';
import { t } from '../../lib/translation';
import { update } from '../../phone/update';
import { permissionsService } from '../../services/PermissionsService';
import { Button } from '../../ui/fields/Button';
import { loadLater } from '../../ui/pages/load-later';
import { Logo } from '../../ui/pages/Logo';
import type { ScreenProps } from '../../ui/pages/Pages';
import { openAwaitedCode } from './awaited-code';
import css from './LandingPage.module.css';
import { LandingPicture } from './LandingPicture';

// In a file that it shares with the home screen, whose own files would come before the first picture.
const UpdatePrompt = loadLater(async () => (await import('../../ui/pages/UpdatePrompt')).UpdatePrompt);

export default observer(({ page }: ScreenProps<'LandingPage'>) => {
  const [isOutdated, setOutdated] = useState(false);
  useEffect(() => update.watch(() => setOutdated(true)), []);
  useEffect(() => {
    void permissionsService.checkPermissions();
    void remembered.setAppLaunched();
    void openAwaitedCode(page);
  }, [page]);
  const signIn = () => {
    void appProvider.initCoord();
    void nav.push('LoginPage', {}, 'slide');
  };
  return (
    <main className={css.page}>
      <div className={css.welcome}>
        <Logo />
        <h1>
          {t('Bienvenue sur Kavindo')}
          <svg viewBox="0 0 24 24" aria-hidden>
            <path d="M5 9 8 2M12 13l7-7M15 20l7-2" />
          </svg>
        </h1>
        <p>
          {t(
            'Ici, vous trouverez la meilleure expérience de déplacements combinant à la fois sécurité, gain de temps et confort à moindre coût.',
          )}
        </p>
        <div className={css.ways}>
          <Button onClick={() => void nav.push('SignupPage', {}, 'instant')}>{t('Inscription')}</Button>
          <Button look="outline" onClick={signIn}>
            {t('Connexion')}
          </Button>
        </div>
      </div>
      <LandingPicture className={css.picture} />
      {isOutdated && <UpdatePrompt />}
    </main>
  );
});
