// The history of school trips, one day at a time.
import { t } from '../../../lib/translation';
import { HistoryByDay } from '../../../ui/cards/HistoryByDay';
import { useOwnState } from '../../../ui/pages/Frame';
import { Empty } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { _HistoriqueKidwayState } from './HistoriqueKidway.state';
import { TravelDriverItem } from './TravelDriverItem';

export default function HistoriqueKidway({ page }: ScreenProps<'HistoriqueKidway'>) {
  const { history, open } = useOwnState(_HistoriqueKidwayState, page);
  return (
    <HistoryByDay history={history}>
      {trips =>
        trips.length ? (
          trips.map((trip, index) => (
            <TravelDriverItem key={trip.id ?? `at ${index}`} driverTravel={trip} onOpen={() => void open(trip)} />
          ))
        ) : (
          <Empty text={t('Aucun trajet.')} />
        )
      }
    </HistoryByDay>
  );
}
