// The history of the driver's rides, one day at a time.
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import type { ScreenProps } from '../../ui/pages/Pages';
import { HistoryByDay } from '../../ui/cards/HistoryByDay';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Empty } from '../../ui/pages/Outcome';
import { useOwnState } from '../../ui/pages/Frame';
import { TravelCardItem } from '../../ui/cards/TravelCardItem';
import { _CoursesState } from './Courses.state';

const labelOf = ({ passager, typeCourse }: DemandeCourse) => {
  if (!passager) return 'Vokalo-Pickup';
  return typeCourse === 'HORAIRE' ? "Course à l'heure" : 'Course normale';
};

export default function Courses({ page }: ScreenProps<'Courses'>) {
  const state = useOwnState(_CoursesState, page);
  const travelItem = (ride: DemandeCourse) => (
    <TravelCardItem
      key={ride.id}
      label={labelOf(ride)}
      departPlace={ride.lieuDepart}
      arriveePlace={ride.lieuArrive}
      onOpen={() => state.open(ride)}
    />
  );
  return (
    <ConnectionGuard>
      <HistoryByDay history={state.history}>
        {rides => (rides.length ? rides.map(travelItem) : <Empty text={t('Aucune course.')} />)}
      </HistoryByDay>
    </ConnectionGuard>
  );
}
