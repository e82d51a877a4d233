// How long a pause has lasted: from the beginning of its minute, and on from there.
import { CirclePause } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { formatTime } from '../../lib/formats';
import { stopwatch } from '../../lib/ride-clocks';
import type { Stamp } from '../../lib/stamp';
import type { RideFollower } from './ride-follower';

export const CountdownTimerWithoutBanner = observer(
  ({ startTime, follower }: { startTime: Stamp; follower: RideFollower }) => {
    const [count] = useState(() => stopwatch(startTime, follower.second));
    return (
      <>
        <CirclePause aria-hidden />
        {formatTime(count(follower.second) / 1000)}
      </>
    );
  },
);
