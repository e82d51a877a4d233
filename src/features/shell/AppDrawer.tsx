// The side menu: who is signed in, the ways to every part of the app, and the platform's own pages.
import {
  ArrowLeftRight,
  ChevronRight,
  Gauge,
  Gift,
  Headset,
  History,
  Info,
  LockKeyhole,
  LogOut,
  Mail,
  UserRound,
  Wallet,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { siFacebook, siInstagram, siTiktok, siX } from 'simple-icons';
import { nav } from '../../flow/navigator';
import { profileProvider } from '../../holders/ProfileProvider';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import { links } from '../../phone/links';
import { session } from '../../services/session';
import { Brand } from '../../ui/pages/Brand';
import { SignOutQuestion } from '../../ui/pages/LeavingQuestions';
import { useOwnState } from '../../ui/pages/Frame';
import { Spinner } from '../../ui/pages/Spinner';
import { Picture } from '../../ui/cards/Picture';
import { SupportSheet } from '../../ui/pages/SupportSheet';
import css from './AppDrawer.module.css';
import { _AppDrawerState } from './AppDrawer.state';

const entries = [
  { label: 'Tableau de bord', icon: Gauge, screen: 'DashboardPage' },
  { label: 'Profil', icon: UserRound, screen: 'ProfilPage' },
  { label: 'Portefeuille', icon: Wallet, screen: 'Wallet' },
  { label: 'Virements', icon: ArrowLeftRight, screen: 'HistoriqueRemboursements' },
  { label: 'Historique', icon: History, screen: 'ServiceZel' },
  { label: 'Parrainage', icon: Gift, screen: 'ParainageHome' },
  { label: 'A propos', icon: Info, screen: 'AboutPage' },
  { label: 'Support Zuri', icon: Headset, over: 'support' },
  { label: 'Mot de passe', icon: LockKeyhole, screen: 'EditPassword' },
  { label: 'Déconnexion', icon: LogOut, over: 'logout' },
] as const;

const linkedin =
  'M2 8.5h4.3V22H2ZM4.1 2a2.4 2.4 0 1 1 0 4.8 2.4 2.4 0 0 1 0-4.8M9 8.5h4v2q1.300-2.300 4.300-2.300 4.700 0 4.700 5.600V22h-4.300v-7.400q0-2.800-2.100-2.800-2.300 0-2.300 2.900V22H9Z';
const pages: [name: string, address: string, picture: string | LucideIcon][] = [
  ['Facebook', settings.facebook, siFacebook.path],
  ['Instagram', settings.instagram, siInstagram.path],
  ['TikTok', settings.tiktok, siTiktok.path],
  ['Twitter', settings.twitter, siX.path],
  ['LinkedIn', settings.linkedin, linkedin],
  ['E-mail', settings.contactMail, Mail],
];

const Header = observer(({ hasVehicle }: { hasVehicle: boolean }) => {
  const { user } = session;
  const { autoMoto } = profileProvider;
  return (
    <button type="button" className={css.driver} onClick={() => void nav.push('ProfilPage', {}, 'slide')}>
      <Picture
        className={css.photo}
        address="/me/avatar"
        alt=""
        before="ring"
        placeholder={<UserRound className={css.photo} />}
      />
      <span className={css.name}>
        <strong>{[user?.lastname, user?.firstname].filter(Boolean).join(' ')}</strong>
        {hasVehicle ? autoMoto?.type && <small>{autoMoto.type}</small> : <Spinner size={20} isSilent />}
      </span>
      <ChevronRight aria-hidden />
    </button>
  );
});

export const AppDrawer = observer(({ close }: { close: () => void }) => {
  const { hasVehicle, signOut } = useOwnState(_AppDrawerState);
  const [isAskingSupport, askSupport] = useState(false);
  const choose = (entry: (typeof entries)[number]) => {
    if ('over' in entry) return entry.over === 'support' ? askSupport(true) : signOut.ask();
    close();
    void nav.push(entry.screen, {}, entry.screen === 'ServiceZel' ? 'standard' : 'slide');
  };
  return (
    <div className={css.menu}>
      <nav className={css.list}>
        <Header hasVehicle={hasVehicle} />
        {entries.map(entry => (
          <button key={entry.label} type="button" className={css.entry} onClick={() => choose(entry)}>
            <entry.icon aria-hidden />
            {t(entry.label)}
          </button>
        ))}
      </nav>
      <footer className={css.pages}>
        {pages.map(([name, address, Image]) => (
          <button key={name} type="button" aria-label={name} onClick={() => links.open(address)}>
            {typeof Image === 'string' ? <Brand path={Image} /> : <Image aria-hidden />}
          </button>
        ))}
      </footer>
      {isAskingSupport && <SupportSheet onClose={() => askSupport(false)} />}
      <SignOutQuestion signOut={signOut} />
    </div>
  );
});
