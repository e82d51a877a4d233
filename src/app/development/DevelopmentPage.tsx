// For whoever works on the app: every screen with sample data, each shared component, and what the back end last wrote.
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { liveQuery } from '../../data/documents/database';
import type { Found } from '../../data/documents/database';
import type { AppNotification } from '../../data/documents/queries';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { nav } from '../../flow/navigator';
import type { ScreenName } from '../../flow/navigator';
import { session } from '../../services/session';
import { Button } from '../../ui/fields/Button';
import type { ScreenProps } from '../../ui/pages/Pages';
import { screens } from '../screens';
import { components } from './components';
import css from './DevelopmentPage.module.css';
import { demoDriver, prepare, samples } from './samples';

const newest = liveQuery<AppNotification>({ collection: 'notificationstaxi', order: 'newest first', limit: 1 });

function Notification() {
  const [found, setFound] = useState<Found<AppNotification>>();
  useEffect(() => newest.listen(([notification]) => setFound(notification)), []);
  return (
    <p role="status">
      {found
        ? `${found.date.toLocaleTimeString('fr-FR')} · ${found.secondTypeNotif ?? ''} · ${found.text ?? ''}`
        : 'Aucune'}
    </p>
  );
}

function open(name: ScreenName) {
  prepare[name]?.();
  void nav.push(name as 'HomePage', samples[name as 'HomePage']);
}

export default observer(({ page }: ScreenProps<'DevelopmentPage'>) => {
  const { user } = session;
  const signIn = async () => {
    const signedIn = await act(page, 'sign in', () => repository.loginWithHeroku(demoDriver));
    if (signedIn) await session.start(signedIn.answer);
  };
  const names = (Object.keys(screens) as ScreenName[]).filter(name => !/^(Development|Component)Page$/.test(name));
  return (
    <main className={css.page}>
      <h1>Kavindo</h1>
      <div className={css.session}>
        <span>{user ? `${user.firstname} ${user.lastname}` : 'Personne n’est connecté'}</span>
        <Button look="plain" onClick={() => void (user ? session.end() : signIn())}>
          {user ? 'Déconnexion' : 'Se connecter'}
        </Button>
      </div>

      <h2>Dernière notification</h2>
      <Notification />

      <h2>Écrans</h2>
      <ul aria-label="Écrans">
        {names.map(name => (
          <li key={name}>
            <button type="button" onClick={() => open(name)}>
              {name}
            </button>
          </li>
        ))}
      </ul>

      <h2>Composants</h2>
      <ul>
        {Object.keys(components).map(name => (
          <li key={name}>
            <button type="button" onClick={() => void nav.push('ComponentPage', { name })}>
              {name}
            </button>
          </li>
        ))}
      </ul>
    </main>
  );
});
