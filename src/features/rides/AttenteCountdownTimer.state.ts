// The clock of the paid waiting, which the bubble above other apps shows too.
import { makeAutoObservable, reaction } from 'mobx';
import type { Page } from '../../flow/page';
import { stopwatch } from '../../lib/ride-clocks';
import { Stamp } from '../../lib/stamp';
import { waitingBubble } from '../../services/waiting-bubble';
import { cancelledAt } from './ride-follower';
import type { RideFollower } from './ride-follower';

export class _AttenteCountdownTimerState {
  _elapsedTime: number;

  /** For a ride whose driver has announced the arrival. */
  constructor(page: Page, follower: RideFollower) {
    const end = () => Stamp.parse(follower.record.dateHeureDepart ?? cancelledAt(follower.record) ?? '')?.instant;
    const count = stopwatch(follower.record.debutAttente!, follower.second, end());
    this._elapsedTime = count(follower.second);
    makeAutoObservable(this, {}, { autoBind: true });
    const stop = reaction(
      () => follower.second,
      second => {
        // A phone that slept may find the ride started long ago.
        this._elapsedTime = count(Math.min(second, end() ?? second));
        if (follower.record.statut !== 'ACCEPTEE') stop();
        void waitingBubble.send({ elapsedTime: Math.trunc(this._elapsedTime / 1000) });
      },
      { signal: page.signal },
    );
  }
}
