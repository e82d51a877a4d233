// The sheets that the idle home screen opens over itself.
import { observer } from 'mobx-react-lite';
import { SupportSheet } from '../../ui/pages/SupportSheet';
import type { _HomeWithoutCourseState } from './HomeWithoutCourse.state';
import { PickupSheet } from './PickupSheet';
import { RayonComponentCustom } from './RayonComponent';
import { TrafficAlerts } from './TrafficAlerts';

type Props = { state: _HomeWithoutCourseState };

export const HomeSheets = observer(({ state: { sheet, close, increment, decrement } }: Props) => {
  if (sheet === 'rayon') return <RayonComponentCustom increment={increment} decrement={decrement} onClose={close} />;
  if (sheet === 'support') return <SupportSheet onClose={close} />;
  if (sheet === 'pickup') return <PickupSheet onClose={close} />;
  if (sheet === 'alerts') return <TrafficAlerts onClose={close} />;
  return null;
});
