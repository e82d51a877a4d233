// What the driver does with a ride: the answer to its offer, then one step after the other.
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import type { Label } from '../../lib/translation';
import { clock } from '../../phone/clock';
import { isLocationOff } from '../../phone/permissions';
import { PositionFailure } from '../../phone/position';
import type { DemandeCourse } from '../../records/ride';
import { Lieu } from '../../records/trip';
import { currentRide } from '../current-ride';
import { endedRides } from '../ended-rides';
import { findPosition } from '../position/exact';
import { session } from '../session';
import { kind } from './kind';

const findCurrent = () => repository.getCurrentCourse({ conducteur: session.user?.id ?? 0 });

/** The ride is theirs. */
export const isOurs = ({ conducteur }: DemandeCourse): boolean =>
  session.signedIn && conducteur?.id === session.user?.id;
/** Another driver has it. */
export const isTheirs = (ride: DemandeCourse): boolean =>
  session.signedIn && ride.conducteur !== undefined && !isOurs(ride);

interface Answer {
  courseId: number;
  accepted: boolean;
}
async function hasArrived({ courseId, accepted }: Answer): Promise<boolean> {
  if (accepted) return isOurs(await repository.getDemandeCourse({ courseId }));
  return (await repository.checkIfConducteurReply({ courseId })).statut !== 'ATTENTE';
}
const SOON = 2000;
/** When the last answer went out. */
let answered = 0;
const late = () => new HttpFailure('An answer', undefined, undefined, undefined, new DOMException('', 'TimeoutError'));

export const offerAnswer = kind({
  name: 'rides.offerAnswer',
  to: ({ courseId }) => courseId,
  call(given: Answer) {
    answered = clock.now();
    return repository.acceptOrRejetDemandeCourse(given);
  },
  find(given) {
    const found = hasArrived(given);
    if (clock.now() >= answered + SOON) return found;
    // It has failed at once, and an offer does not stand for long: a line that says nothing must leave time for another try.
    return Promise.race([found, new Promise<never>((_, fail) => void clock.after(SOON, () => fail(late())))]);
  },
  taken: ({ accepted }) => accepted && currentRide.ask(),
  thing: ({ accepted }) => (accepted ? t('Acceptation de la course') : t('Refus de la course')),
  // By then the next offer may be there, and look declined.
  isMinor: ({ accepted }) => !accepted,
});

/** Begins where the driver stands, with a passenger from the street. */
export const pickup = kind({
  name: 'rides.pickup',
  call: (form: Parameters<typeof repository.createPickup>[0]) => repository.createPickup(form),
  /** The ride with this client that is the driver's current one. */
  async find({ tel }) {
    const ride = await findCurrent();
    return ride?.id !== undefined && !ride.passager && ride.tel === tel && ride;
  },
  taken: currentRide.ask,
  thing: () => t('Course Vokalo'),
});

interface Given {
  courseId: number;
  step: RideStep;
  /** It is paid by the hour. */
  isHourly?: boolean;
  motifAnnulation?: string;
}
interface Row {
  name: Label;
  prepare?: (given: Given) => Promise<unknown>;
  call(given: Given, known: any): Promise<DemandeCourse | void>;
  /** The ride is no longer the driver's. */
  isLast?: true;
  /** Whether the ride shows it. */
  isDone(ride: DemandeCourse): boolean;
}

const isUnderWay = ({ statut }: DemandeCourse) => ['ENCOURS', 'PROXIMITE', 'PAUSE', 'TERMINEE'].includes(statut);
const isPaused = ({ statut }: DemandeCourse) => statut === 'PAUSE';
const isOver = ({ statut }: DemandeCourse) => statut === 'TERMINEE';

async function whereItEnds({ courseId }: Given) {
  if (await isLocationOff()) throw new PositionFailure('denied');
  const { latitude, longitude } = await findPosition();
  await endedRides.remember(courseId);
  return Lieu.toJson({ latitude, longitude });
}

const steps = {
  arrive: {
    name: 'Arrivée au point de départ',
    call: ({ courseId }) => repository.arriverPointDepart({ courseId }),
    isDone: ({ debutAttente }) => debutAttente !== undefined,
  },
  start: {
    name: 'Départ de la course',
    call: ({ courseId, isHourly = false }) => repository.demarrerCourse(courseId, isHourly),
    isDone: isUnderWay,
  },
  pause: {
    name: 'Pause de la course',
    call: ({ courseId }) => repository.addPauseRequest({ courseId }),
    isDone: isPaused,
  },
  acceptPause: {
    name: 'Pause de la course',
    call: ({ courseId }) => repository.actionOnPauseRequest({ courseId, accepted: true }),
    isDone: isPaused,
  },
  refusePause: {
    name: 'Refus de la pause',
    call: ({ courseId }) => repository.actionOnPauseRequest({ courseId, accepted: false }),
    isDone: ({ pauseRequested }) => !pauseRequested,
  },
  endPause: {
    name: 'Fin de la pause',
    call: ({ courseId }) => repository.endPause({ courseId }),
    isDone: ride => !isPaused(ride),
  },
  finish: {
    name: 'Fin de la course',
    prepare: ({ courseId }) => endedRides.remember(courseId),
    call: ({ courseId, isHourly = false }) => repository.terminerCourser(courseId, isHourly),
    isLast: true,
    isDone: isOver,
  },
  /** The ride is cancelled, or the platform looks for another driver. */
  cancel: {
    name: 'Annulation de la course',
    call: ({ courseId, motifAnnulation = '' }) => repository.CancelCourse({ courseId, motifAnnulation }),
    isLast: true,
    isDone: ride => isTheirs(ride) || (ride.statut !== 'ACCEPTEE' && !isUnderWay(ride)),
  },

  // Of a street pickup
  pausePickup: {
    name: 'Pause de la course',
    call: ({ courseId }) => repository.pickPauseInitiate({ courseId }),
    isDone: isPaused,
  },
  endPickupPause: {
    name: 'Fin de la pause',
    call: ({ courseId }) => repository.pickEndPause({ courseId }),
    isDone: ({ statut }) => statut === 'ENCOURS',
  },
  finishPickup: {
    name: 'Fin de la course',
    prepare: whereItEnds,
    call: ({ courseId }, lieuArrive) => repository.finishPickup({ courseId, lieuArrive }),
    isLast: true,
    isDone: isOver,
  },
} satisfies Record<string, Row>;
export type RideStep = keyof typeof steps;
const rowOf = (step: RideStep): Row => steps[step];

export const isShown = (step: RideStep, ride: DemandeCourse): boolean => rowOf(step).isDone(ride);

export const rideStep = kind({
  name: 'rides.rideStep',
  to: ({ courseId }) => courseId,
  step: ({ step }) => step,
  prepare: async given => rowOf(given.step).prepare?.(given),
  preparesAgain: true,
  call: (given: Given, known: unknown) => rowOf(given.step).call(given, known),
  async find({ courseId, step }) {
    const ride = await repository.getDemandeCourse({ courseId });
    return rowOf(step).isDone(ride) && ride;
  },
  taken: ({ courseId, step }) => rowOf(step).isLast && currentRide.end(courseId),
  thing: ({ step }) => t(rowOf(step).name),
});

/** The driver sets off for a planned ride. */
export const settingOff = kind({
  name: 'rides.settingOff',
  call: (ride: { courseId: number }) => repository.allerCoursePlanifier(ride),
  find: async ({ courseId }) => (await findCurrent())?.id === courseId,
  taken: currentRide.ask,
  thing: () => t('Départ pour la course planifiée'),
  mayRepeat: true,
});
