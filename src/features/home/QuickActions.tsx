// The ways from the idle home screen to everything else, in a grid of squares.
import {
  CarFront,
  CircleQuestionMark,
  Gift,
  Headset,
  History,
  KeyRound,
  MapPinned,
  RefreshCw,
  UserPlus,
  Wallet,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import type { _HomeWithoutCourseState } from './HomeWithoutCourse.state';
import css from './QuickActions.module.css';

const QuickActionCard = ({ icon: Icon, action, label }: { icon: LucideIcon; action: () => void; label: string }) => (
  <button type="button" onClick={action}>
    <Icon aria-hidden />
    <span>{label}</span>
  </button>
);

export const QuickActions = observer(({ state: { open, refresh } }: { state: _HomeWithoutCourseState }) => (
  <nav className={css.grid} aria-label={t('Actions rapides')}>
    <QuickActionCard icon={RefreshCw} label={t('Actualiser')} action={refresh} />
    <QuickActionCard icon={Wallet} label={t('Portefeuille')} action={() => void nav.push('Wallet', {}, 'slide')} />
    <QuickActionCard icon={MapPinned} label={t('Rayon')} action={() => open('rayon')} />
    <QuickActionCard icon={Headset} label={t('Support')} action={() => open('support')} />
    <QuickActionCard icon={History} label={t('Historiques')} action={() => void nav.push('ServiceZel')} />
    <QuickActionCard icon={CarFront} label={t('Covoiturage')} action={() => void nav.push('PublishTravel')} />
    <QuickActionCard icon={KeyRound} label={t('Location')} action={() => void nav.push('VehiculesDemandes')} />
    {/* The places of the next shuttle and the next school trip. */}
    <div />
    <div />
    <QuickActionCard
      icon={UserPlus}
      label={t('Parrainage')}
      action={() => void nav.push('ParainageHome', {}, 'slide')}
    />
    <QuickActionCard icon={Gift} label={t('Avantages')} action={() => void nav.push('ShopPage')} />
    <QuickActionCard icon={CircleQuestionMark} label={t('Aides')} action={() => void nav.push('HowItWorks')} />
  </nav>
));
