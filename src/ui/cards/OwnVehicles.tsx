// The driver's own vehicles, each with what can be done with it, and what stands there while there are none.
import { observer } from 'mobx-react-lite';
import { useEffect, type ReactNode } from 'react';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { usePage } from '../pages/Frame';
import { Empty, Failed, Loading } from '../pages/Outcome';
import { AutoMotoCard } from './AutoMotoCard';

interface Props {
  /** Makes a vehicle the one that the driver takes rides with. */
  choose?: (auto: AutoMoto) => unknown;
  /** What follows once the driver has read that an offer is withdrawn. */
  withdrawn: () => void;
  /** Whether something turns in their place while they are read again for whoever comes back. */
  isRefresh?: boolean;
  children?: ReactNode;
}

export const OwnVehicles = observer(({ choose, withdrawn, isRefresh = false, children }: Props) => {
  const page = usePage();
  useEffect(() => autoMotoProvider.follow(page, isRefresh), [page, isRefresh]);
  const { isLoading, hasFailed, listAutoMoto, initData } = autoMotoProvider;
  if (isLoading) return <Loading />;
  if (hasFailed) return <Failed retry={() => void initData()} />;
  return (
    <>
      {listAutoMoto.length === 0 && <Empty text={t('Aucun véhicule trouvé.')} />}
      {listAutoMoto.map((auto, index) => (
        <AutoMotoCard
          key={auto.id ?? `at ${index}`}
          auto={auto}
          choose={choose && (() => choose(auto))}
          withdrawn={withdrawn}
        />
      ))}
      {children}
    </>
  );
});
