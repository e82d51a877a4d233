// The screen a signed-in driver lives on: a bar with greeting, menu and bell, and below it what the day asks for.
import { Menu } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { checkInternetProvider } from '../../holders/CheckInternetProvider';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { Lieu } from '../../records/trip';
import { session } from '../../services/session';
import { Screen } from '../../ui/pages/Pages';
import type { ScreenProps } from '../../ui/pages/Pages';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { loadLater } from '../../ui/pages/load-later';
import { useOwnState } from '../../ui/pages/Frame';
import { Drawer } from './Drawer';
import css from './HomePage.module.css';
import { _HomePageState } from './HomePage.state';
import { MessageAndNotif } from './MessageAndNotif';

const Greeting = observer(() => {
  const { user } = session;
  const { done, isOnline } = userProvider;
  return (
    <h1>
      <span>{[t('Bonjour'), user?.firstname].filter(Boolean).join(' ')}</span>
      {done && (
        <i
          className={css.dot}
          role="img"
          aria-label={isOnline ? t('En ligne') : t('Hors ligne')}
          data-online={isOnline || undefined}
        />
      )}
    </h1>
  );
});

const Body = observer(({ state: { body, ride } }: { state: _HomePageState }) => {
  if (!ride) return <Screen name="HomeWithoutCourse" needs={{}} />;
  if (body === 'DetailsCourses') return <Screen key={ride.id} name={body} needs={{ travelRequest: ride }} />;
  const depart = Lieu.fromJson({ nom: ride.lieuDepart, latitude: ride.departLat, longitude: ride.departLng });
  return <Screen key={ride.id} name="ClickCollect" needs={{ course: ride, depart }} />;
});

const AppDrawer = loadLater(async () => (await import('./AppDrawer')).AppDrawer);
const ReferralSheet = loadLater(async () => (await import('./ReferralSheet')).ReferralSheet);
const UpdatePrompt = loadLater(async () => (await import('../../ui/pages/UpdatePrompt')).UpdatePrompt);
const WalletSheet = loadLater(async () => (await import('./WalletSheet')).WalletSheet);

export default observer(({ page }: ScreenProps<'HomePage'>) => {
  const state = useOwnState(_HomePageState, page);
  useEffect(() => void state.start(), [state]);
  const [isMenuOpen, setMenuOpen] = useState(false);
  const openMenu = () => setMenuOpen(true);
  const closeMenu = () => setMenuOpen(false);
  const { checks } = state;
  const isDriving = Boolean(state.ride);
  // Without a network, what lies over the shell is hidden with it.
  const isShown = isDriving || checkInternetProvider.isConnected;
  // A passenger is waiting.
  const canAsk = isShown && !isDriving;
  return (
    <ConnectionGuard stays={isDriving || state.ride === undefined}>
      <div className={css.shell}>
        <header className={css.bar}>
          {userProvider.done && (
            <button type="button" aria-label={t('Menu')} onClick={openMenu}>
              <Menu />
            </button>
          )}
          <Greeting />
          {userProvider.done && <MessageAndNotif unread={state.unread} />}
        </header>
        {state.ride !== undefined && (
          <div className={css.body} data-body={state.body}>
            <Body state={state} />
          </div>
        )}
        {userProvider.done && (
          <Drawer open={isMenuOpen && isShown} onOpen={openMenu} onClose={closeMenu}>
            <AppDrawer close={closeMenu} />
          </Drawer>
        )}
      </div>
      {canAsk && checks.lowBalance !== undefined && <WalletSheet checks={checks} balance={checks.lowBalance} />}
      {canAsk && checks.codePrompt && <ReferralSheet prompt={checks.codePrompt} />}
      {canAsk && state.isOutdated && <UpdatePrompt />}
    </ConnectionGuard>
  );
});
