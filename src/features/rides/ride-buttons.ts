// What the driver can do next, by the state of the ride alone.
import type { DemandeCourse } from '../../records/ride';

export type RideButton =
  | 'arrive'
  | 'cancel'
  | 'start'
  | 'pause'
  | 'acceptPause'
  | 'refusePause'
  | 'endPause'
  | 'finish'
  | 'invoice';

type State = Pick<DemandeCourse, 'statut' | 'debutAttente' | 'pauseRequested' | 'typeCourse'>;

export function buttonsOf({ statut, debutAttente, pauseRequested, typeCourse }: State): RideButton[] {
  const canPause = typeCourse === 'NORMAL';
  switch (statut) {
    case 'ACCEPTEE':
      return [debutAttente ? 'start' : 'arrive', 'cancel'];
    case 'ENCOURS':
    case 'PROXIMITE':
      if (!canPause) return ['finish'];
      return pauseRequested ? ['acceptPause', 'refusePause'] : ['pause', 'finish'];
    case 'PAUSE':
      return canPause && !pauseRequested ? ['endPause'] : [];
    case 'TERMINEE':
      return ['invoice'];
    default:
      return [];
  }
}
