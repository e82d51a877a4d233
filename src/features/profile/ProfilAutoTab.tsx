// The vehicles section of the profile.
import { observer } from 'mobx-react-lite';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import { AutoMotoCard } from '../../ui/cards/AutoMotoCard';
import { Button } from '../../ui/fields/Button';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import { Empty, Failed, Loading } from '../../ui/pages/Outcome';
import { _ProfilAutoTabState } from './ProfilAutoTab.state';

export const ProfilAutoTab = observer(() => {
  const state = useOwnState(_ProfilAutoTabState, usePage());
  const { isLoading, hasFailed, autos, initData } = autoMotoProvider;
  if (isLoading) return <Loading />;
  if (hasFailed) return <Failed retry={() => void initData()} />;
  return (
    <>
      {autos.length === 0 && <Empty text={t('Aucun véhicule trouvé.')} />}
      {autos.map((auto, index) => (
        <AutoMotoCard key={auto.id ?? index} auto={auto} choose={() => void state.choose(auto)} />
      ))}
      <Button look="outline" wide onClick={() => void state.add()}>
        {t('Ajouter un véhicule')}
      </Button>
    </>
  );
});
