// What happens to an accepted ride: arrival, start, pauses, end, cancellation, and the money of it.
import { refuse } from '../core';
import { FREE_CANCELLATIONS, UNDER_WAY, PENALTY } from './ride';
import type { Ride, RideStatus } from './ride';
import type { World } from '../world';

const RIDING: readonly RideStatus[] = ['ENCOURS', 'PROXIMITE'];

export function createDriving({ core, messages, accounts, wallet, rides, offers }: World) {
  const { now } = core;
  const whenFinished: ((ride: Ride) => void)[] = [];

  /** Puts an action on a ride: done already counts as done, and an impossible one says why. */
  function step(of: Ride, done: boolean, from: readonly RideStatus[], why: string, act: () => void) {
    if (done) return;
    if (!from.includes(of.status)) refuse(409, of.status === 'ANNULEE' ? 'Cette course a été annulée.' : why);
    act();
  }

  const arrive = (of: Ride) =>
    step(of, of.waitingSince !== undefined, ['ACCEPTEE'], 'Cette course n’attend plus votre arrivée.', () => {
      // Whoever is there has set off, also without saying so.
      if (of.plannedFor) offers.setOff(of);
      of.waitingSince = now();
    });
  const startRide = (of: Ride) =>
    step(
      of,
      of.startedAt !== undefined && UNDER_WAY.includes(of.status),
      ['ACCEPTEE'],
      'Cette course ne peut plus démarrer.',
      () => {
        if (!of.waitingSince) refuse(409, 'Veuillez d’abord signaler votre arrivée au point de départ.');
        Object.assign(of, { status: 'ENCOURS', startedAt: now() });
      },
    );
  const pause = (of: Ride) =>
    step(of, of.status === 'PAUSE', RIDING, 'Seule une course en cours peut être mise en pause.', () => {
      of.pauses.push({ start: now() });
      Object.assign(of, { status: 'PAUSE', pauseRequested: false });
    });
  const endPause = (of: Ride) =>
    step(of, RIDING.includes(of.status), ['PAUSE'], 'Cette course n’est pas en pause.', () => {
      of.pauses.at(-1)!.end = now();
      of.status = 'ENCOURS';
    });
  const answerPause = (of: Ride, accepted: boolean) => {
    if (accepted) return pause(of);
    of.pauseRequested = false;
  };

  /** Ends a ride and settles the money: the wallet takes what the cash does not. */
  function finishRide(of: Ride): Ride {
    step(of, of.status === 'TERMINEE', [...RIDING, 'PAUSE'], 'Cette course n’est pas en cours.', () => {
      if (of.status === 'PAUSE') of.pauses.at(-1)!.end = now();
      Object.assign(of, { status: 'TERMINEE', endedAt: now(), pauseRequested: false });
      settle(of);
    });
    return of;
  }
  /** Books a finished ride, at the time of its end. */
  function settle(of: Ride) {
    const driver = accounts.get(of.driver);
    const { total, driver: earned, reduction } = rides.bill(of);
    const line = { ride: of.id, way: of.cash ? 'ESPECES' : 'PORTEFEUILLE', at: of.endedAt! };
    if (!of.cash) wallet.book(driver, { ...line, amount: earned, incoming: true, title: 'Course' });
    else {
      wallet.book(driver, { ...line, amount: total - earned, incoming: false, title: 'Commission course' });
      if (reduction) wallet.book(driver, { ...line, amount: reduction, incoming: true, title: 'Promotion remboursée' });
    }
    for (const tell of whenFinished) tell(of);
  }

  function cancel(of: Ride, by: 'driver' | 'passenger') {
    // A passenger may also get off on the way; a driver who has started brings the ride to its end.
    const from: readonly RideStatus[] = by === 'driver' ? ['ACCEPTEE'] : ['ATTENTE', ...UNDER_WAY];
    step(of, of.status === 'ANNULEE', from, 'Cette course ne peut plus être annulée.', () => {
      if (of.status === 'PAUSE') of.pauses.at(-1)!.end = now();
      Object.assign(of, { status: 'ANNULEE', cancelledAt: now(), cancelledBy: by });
      offers.close(of, 'missed');
      if (of.reminder) messages.changeNotice(of.reminder, { 'data.done': true });
    });
  }

  return {
    whenFinished,
    arrive,
    start: startRide,
    pause,
    endPause,
    answerPause,
    finish: finishRide,
    settle,
    /** The passenger asks for a stop on the way. */
    requestPause: (id: number) => {
      const of = rides.get(id);
      if (RIDING.includes(of.status) && !of.hourly) of.pauseRequested = true;
    },
    cancelByPassenger: (id: number) => cancel(rides.get(id), 'passenger'),
    cancelByDriver: (of: Ride) => {
      const known = of.status === 'ANNULEE';
      cancel(of, 'driver');
      const driver = accounts.get(of.driver);
      if (known || rides.cancellationsToday(driver) <= FREE_CANCELLATIONS) return;
      wallet.book(driver, {
        amount: PENALTY,
        incoming: false,
        title: 'Pénalité d’annulation',
        way: 'PORTEFEUILLE',
        ride: of.id,
      });
    },
  };
}
