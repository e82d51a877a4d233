// The way to the histories of all services.
import { Bus, CarFront, ChevronRight, KeyRound, Motorbike, Plane } from 'lucide-react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { IconTile } from '../../ui/cards/IconTile';
import type { ScreenProps } from '../../ui/pages/Pages';
import { TopBar } from '../../ui/pages/TopBar';
import css from './ServiceZel.module.css';

export default function ServiceZel({ page }: ScreenProps<'ServiceZel'>) {
  const services = [
    { label: 'Covoiturage', icon: CarFront, open: () => nav.push('Trajets', {}, 'instant') },
    { label: 'Courses', icon: Motorbike, open: () => nav.push('Courses') },
    // Back from there leads to the page below this one.
    {
      label: 'Location',
      icon: KeyRound,
      open: () => nav.replace(page, 'HistoriquesLocation', {}, 'instant'),
    },
    { label: 'Trivano', icon: Bus, open: () => nav.push('HistoriqueKidway') },
    { label: 'Navette aéroport', icon: Plane, open: () => nav.push('HistoriqueAeroport') },
  ] as const;
  return (
    <main>
      <TopBar title={t('Historique')} isShining />
      <div className={css.list}>
        {services.map(({ label, icon, open }) => (
          <button key={label} type="button" onClick={() => void open()}>
            <IconTile icon={icon} size={56} />
            {t(label)}
            <ChevronRight className={css.arrow} aria-hidden />
          </button>
        ))}
      </div>
    </main>
  );
}
