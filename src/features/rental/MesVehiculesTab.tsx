// The owner's vehicles, and the way to another one.
import { CirclePlus } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import { session } from '../../services/session';
import { OwnVehicles } from '../../ui/cards/OwnVehicles';
import { Button } from '../../ui/fields/Button';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import css from './VehiculesDemandes.module.css';

export const MesVehiculesTab = observer(() => (
  <ConnectionGuard>
    <div className={css.list}>
      <OwnVehicles isRefresh withdrawn={() => void autoMotoProvider.initData(false)} />
      {session.user?.autoMotoVerified && (
        <Button wide onClick={() => void nav.push('AddAutoMoto')}>
          <CirclePlus aria-hidden />
          {t('Ajouter un véhicule')}
        </Button>
      )}
    </div>
  </ConnectionGuard>
));
