// The history of airport rides, one day at a time.
import { t } from '../../../lib/translation';
import type { AeroportTravel } from '../../../records/shuttle';
import { HistoryByDay } from '../../../ui/cards/HistoryByDay';
import { newestFirst } from '../../../ui/cards/RecordsByDay';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { useOwnState } from '../../../ui/pages/Frame';
import { Empty } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { _HistoriqueAeroportState } from './HistoriqueAeroport.state';

/** Those booked last come first. */
const inOrder = (rides: readonly AeroportTravel[]) => newestFirst(rides, ({ dateCreation }) => dateCreation?.toLocal());

export default function HistoriqueAeroport({ page }: ScreenProps<'HistoriqueAeroport'>) {
  const { history, open } = useOwnState(_HistoriqueAeroportState, page);
  const travelAeroportItem = (ride: AeroportTravel, index: number) => (
    <TravelCardItem
      key={ride.id ?? `at ${index}`}
      label={ride.dateheure_depart_choisie?.toLocal().toTime() ?? ''}
      departPlace={ride.lieuDepart?.nom}
      arriveePlace={ride.lieuArrive?.nom}
      onOpen={() => open(ride)}
    />
  );
  return (
    <HistoryByDay history={history}>
      {rides => (rides.length ? inOrder(rides).map(travelAeroportItem) : <Empty text={t('Aucun trajet.')} />)}
    </HistoryByDay>
  );
}
