// The way to the histories of all services.
import { Bus, CarFront, KeyRound, Motorbike, Plane } from 'lucide-react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Entries, Entry } from '../../ui/cards/Entries';
import type { ScreenProps } from '../../ui/pages/Pages';
import { TopBar } from '../../ui/pages/TopBar';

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
      <Entries>
        {services.map(({ label, icon, open }) => (
          <Entry key={label} icon={icon} title={t(label)} onClick={() => void open()} />
        ))}
      </Entries>
    </main>
  );
}
