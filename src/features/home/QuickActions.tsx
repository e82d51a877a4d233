// The ways from the idle home screen to everything else, in a grid of squares.
import {
  Backpack,
  CarFront,
  CircleQuestionMark,
  Gift,
  Headset,
  History,
  KeyRound,
  MapPinned,
  Plane,
  RefreshCw,
  UserPlus,
  Wallet,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { tripsProvider } from '../../holders/TripsProvider';
import { t } from '../../lib/translation';
import type { _HomeWithoutCourseState } from './HomeWithoutCourse.state';
import css from './QuickActions.module.css';

interface Props {
  icon: LucideIcon;
  action: () => void;
  label: string;
  isWaiting?: boolean;
}

const QuickActionCard = ({ icon: Icon, action, label, isWaiting }: Props) => (
  <button type="button" onClick={action}>
    <Icon aria-hidden />
    <span>{label}</span>
    {isWaiting && <i role="img" aria-label={t('À faire')} />}
  </button>
);

export const QuickActions = observer(({ state }: { state: _HomeWithoutCourseState }) => (
  <nav className={css.grid} aria-label={t('Actions rapides')}>
    <QuickActionCard icon={RefreshCw} label={t('Actualiser')} action={state.refresh} />
    <QuickActionCard icon={Wallet} label={t('Portefeuille')} action={() => void nav.push('Wallet', {}, 'slide')} />
    <QuickActionCard icon={MapPinned} label={t('Rayon')} action={() => state.open('rayon')} />
    <QuickActionCard icon={Headset} label={t('Support')} action={() => state.open('support')} />
    <QuickActionCard icon={History} label={t('Historiques')} action={() => void nav.push('ServiceZel')} />
    <QuickActionCard icon={CarFront} label={t('Covoiturage')} action={() => void nav.push('PublishTravel')} />
    <QuickActionCard icon={KeyRound} label={t('Location')} action={() => void nav.push('VehiculesDemandes')} />
    <QuickActionCard
      icon={Plane}
      label={t('Aéroport')}
      action={() => void state.openShuttle()}
      isWaiting={!!tripsProvider.shuttle}
    />
    <QuickActionCard
      icon={Backpack}
      label={t('Trivano')}
      action={state.openSchool}
      isWaiting={!!tripsProvider.school}
    />
    <QuickActionCard
      icon={UserPlus}
      label={t('Parrainage')}
      action={() => void nav.push('ParainageHome', {}, 'slide')}
    />
    <QuickActionCard icon={Gift} label={t('Avantages')} action={() => void nav.push('ShopPage')} />
    <QuickActionCard icon={CircleQuestionMark} label={t('Aides')} action={() => void nav.push('HowItWorks')} />
  </nav>
));
