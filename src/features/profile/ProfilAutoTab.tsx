// The vehicles section of the profile.
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { OwnVehicles } from '../../ui/cards/OwnVehicles';
import { Button } from '../../ui/fields/Button';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import { _ProfilAutoTabState } from './ProfilAutoTab.state';

export const ProfilAutoTab = observer(() => {
  const { choose, withdrawn } = useOwnState(_ProfilAutoTabState, usePage());
  return (
    <OwnVehicles choose={choose} withdrawn={withdrawn}>
      <Button look="outline" wide onClick={() => void nav.push('AddAutoMoto')}>
        {t('Ajouter un véhicule')}
      </Button>
    </OwnVehicles>
  );
});
