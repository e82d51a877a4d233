// Who wants to rent which of the owner's vehicles.
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import { usePage } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Empty, Failed, Loading } from '../../ui/pages/Outcome';
import { DemandeLocationItem } from './DemandeLocationItem';
import css from './VehiculesDemandes.module.css';

const Requests = observer(() => {
  const { isLoadingDemandeLocation, hasDemandeLocationFailed, listDemandeLocation, initDemandeLocation } =
    autoMotoProvider;
  if (isLoadingDemandeLocation) return <Loading />;
  if (hasDemandeLocationFailed) return <Failed retry={() => void initDemandeLocation()} />;
  if (listDemandeLocation.length === 0) return <Empty text={t('Aucune demande.')} />;
  return listDemandeLocation.map(({ vehicule, reservations = [] }, index) => (
    <DemandeLocationItem key={vehicule.id ?? `at ${index}`} vehicle={vehicule} bookings={reservations} />
  ));
});

export const DemandesLocationsTab = observer(() => {
  const page = usePage();
  useEffect(() => autoMotoProvider.followRequests(page), [page]);
  return (
    <ConnectionGuard>
      <div className={css.list}>
        <Requests />
      </div>
    </ConnectionGuard>
  );
});
