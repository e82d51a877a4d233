// What the driver does next for a child of a school trip: the same on the child's card and on the map.
import { repository } from '../../../data/repository';
import type { Label } from '../../../lib/translation';
import type { DriverTravel, EnfantEtapes } from '../../../records/school';

export interface ChildStep {
  name: Label;
  /** The time that the platform writes once it is done. */
  mark: 'attenteAt' | 'startAt' | 'endAt';
  call: (trip: number, child: number) => Promise<void>;
  done: Label;
  /** The statuses whose sentence is meant for the driver. */
  explained: readonly number[];
}

const steps: readonly ChildStep[] = [
  {
    name: 'Je suis là',
    mark: 'attenteAt',
    call: (trip_id, enfant_id) => repository.kidwaymarquerPointRendevous({ trip_id, enfant_id }),
    done: 'Votre client est informé',
    explained: [400, 404, 409],
  },
  {
    name: 'Récupérer',
    mark: 'startAt',
    call: (trip_id, enfant_id) => repository.kidwaymarquerAEnfantABord({ trip_id, enfant_id }),
    done: 'Le départ a été confirmé avec succès',
    explained: [],
  },
  {
    name: 'Destination',
    mark: 'endAt',
    call: (trip_id, enfantId) => repository.kidwaymarquerAEnfantADestination({ trip_id, enfantId }),
    done: "L'arrivée a été confirmée avec succès",
    explained: [400, 404, 409],
  },
];

/** None before the trip has started, after the last step, and for a child whose steps stand out of their order. */
export function nextStep({ statut }: DriverTravel, child: EnfantEtapes | undefined): ChildStep | undefined {
  if (!child || statut === 'ATTENTE') return undefined;
  const done = steps.map(({ mark }) => child[mark] !== undefined);
  const next = done.indexOf(false);
  return done.lastIndexOf(true) < next ? steps[next] : undefined;
}
