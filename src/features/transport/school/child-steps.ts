// What the driver does next for a child of a school trip: the same on the child's card and on the map.
import type { Label } from '../../../lib/translation';
import type { DriverTravel, EnfantEtapes } from '../../../records/school';
import type { Mark } from '../../../services/errands/transport';

export interface ChildStep {
  name: Label;
  mark: Mark;
  done: Label;
  /** The statuses whose sentence is meant for the driver. */
  explained: readonly number[];
}

const steps: readonly ChildStep[] = [
  {
    name: 'Je suis là',
    mark: 'attenteAt',
    done: 'Votre client est informé',
    explained: [400, 404, 409],
  },
  {
    name: 'Récupérer',
    mark: 'startAt',
    done: 'Le départ a été confirmé avec succès',
    explained: [],
  },
  {
    name: 'Destination',
    mark: 'endAt',
    done: "L'arrivée a été confirmée avec succès",
    explained: [400, 404, 409],
  },
];

/** None while the trip is not under way, after the last step, and for a child whose steps stand out of their order. */
export function nextStep({ statut = '' }: DriverTravel, child: EnfantEtapes | undefined): ChildStep | undefined {
  if (!child || ['ATTENTE', 'TERMINEE', 'ANNULEE'].includes(statut)) return undefined;
  const done = steps.map(({ mark }) => child[mark] !== undefined);
  const next = done.indexOf(false);
  return done.lastIndexOf(true) < next ? steps[next] : undefined;
}
