// How long the passenger has let the driver wait.
import { observer } from 'mobx-react-lite';
import { formatDuration } from '../../lib/formats';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import { _AttenteCountdownTimerState } from './AttenteCountdownTimer.state';
import type { RideFollower } from './ride-follower';

export const AttenteCountdownTimer = observer(({ follower }: { follower: RideFollower }) => {
  const state = useOwnState(_AttenteCountdownTimerState, usePage(), follower);
  return formatDuration(state._elapsedTime);
});
