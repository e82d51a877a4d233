// What the driver tells the platform on a school run and on airport rides.
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import type { DriverTravel } from '../../records/school';
import type { AeroportTravel } from '../../records/shuttle';
import { kind } from './kind';

const marks = {
  attenteAt: (trip_id: number, enfant_id: number) => repository.kidwaymarquerPointRendevous({ trip_id, enfant_id }),
  startAt: (trip_id: number, enfant_id: number) => repository.kidwaymarquerAEnfantABord({ trip_id, enfant_id }),
  endAt: (trip_id: number, enfantId: number) => repository.kidwaymarquerAEnfantADestination({ trip_id, enfantId }),
};
/** The time that the platform writes once a child's step is done. */
export type Mark = keyof typeof marks;
/** Whoever hears of one later may have taken the next by then. */
const names = {
  attenteAt: 'Rendez-vous avec {firstname}',
  startAt: 'Départ avec {firstname}',
  endAt: 'Arrivée avec {firstname}',
} as const;

export const childStep = kind({
  name: 'transport.childStep',
  to: ({ trip, child }) => `${trip} ${child}`,
  step: ({ mark }) => mark,
  call: ({ trip, child, mark }: { trip: number; child: number; mark: Mark; firstname: string }) =>
    marks[mark](trip, child),
  async find({ trip, child, mark }) {
    const { enfant_etapes: children = [] } = await repository.getOneTripInfo({ tripId: trip });
    return children.some(one => one.id === child && one[mark] !== undefined);
  },
  thing: ({ mark, firstname }) => t(names[mark], { firstname }),
});

export const schoolStart = kind({
  name: 'transport.schoolStart',
  to: ({ trip }) => trip,
  call: ({ trip: id }: { trip: number }) => repository.kidwayStartTrip({ id }),
  find: async ({ trip: tripId }) => hasBegun(await repository.getOneTripInfo({ tripId })),
  thing: () => t('Départ du trajet scolaire'),
});

/** One that the office has called off has not. */
export const hasBegun = ({ statut = '' }: DriverTravel): boolean => ['ENCOURS', 'TERMINEE'].includes(statut);

export const shuttleStep = kind({
  name: 'transport.shuttleStep',
  to: ({ courseId }) => courseId,
  step: ({ step }) => step,
  call: ({ step, ...ride }: { step: 'start' | 'finish'; courseId: number; conducteur: number }) =>
    step === 'start' ? repository.taximanuelconducteurdemarrer(ride) : repository.taximanuelconducteurterminer(ride),
  async find({ courseId: id, step }) {
    const ride = await repository.detailsCourseAeroport({ id });
    return isShuttleAt(step, ride) && ride;
  },
  thing: ({ step }) => (step === 'start' ? t('Départ de la navette') : t('Fin de la navette')),
});
/** Whether the ride shows the step. */
export const isShuttleAt = (step: 'start' | 'finish', { statut }: AeroportTravel): boolean =>
  statut === 'TERMINEE' || (step === 'start' && statut === 'ENCOURS');
