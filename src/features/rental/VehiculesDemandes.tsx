// The vehicles that the driver rents out, and who wants them.
import { Car, CircleHelp, List } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Tabs } from '../../ui/pages/Tabs';
import { BarButton, TopBar } from '../../ui/pages/TopBar';
import { DemandesLocationsTab } from './DemandesLocationsTab';
import { MesVehiculesTab } from './MesVehiculesTab';

const tabs = {
  vehicles: { Icon: Car, title: 'Véhicules', Content: MesVehiculesTab },
  requests: { Icon: List, title: 'Demandes', Content: DemandesLocationsTab },
} as const;

export default observer(() => {
  const [tab, setTab] = useState<keyof typeof tabs>('vehicles');
  return (
    <main>
      <TopBar title={t('Location')}>
        <BarButton
          label={t('Aide')}
          icon={CircleHelp}
          onClick={() => void nav.push('GuidePage', { guide: 'MettreLocationHow' })}
        />
      </TopBar>
      <Tabs tabs={tabs} selected={tab} onSelect={setTab} given={{}} />
    </main>
  );
});
