// The kinds of rides that a day brings: what begins them, what the driver wants to tap, and which call each tap leads to.
import type { Simulator } from '../../journeys/fixtures';

const PICKUP = 'Vokalo - PickupAppuyez pour commencer une course';
export const DESTINATION = 'Où allez-vous ?';
/** Answers to what the app asks back. */
export const ANSWERS = ['Oui', 'Confirmer', 'Valider'];

const ride: Record<string, string> = {
  Accepter: '/action-course',
  Décliner: '/action-course',
  'Je me mets en route': '/aller-course-planifier',
  'Je suis là': '/debut-attente',
  Démarrer: '/demarrer-course',
  'Confirmer pause-stop': '/action-on-pause-request',
  'Terminer pause-stop': '/end-pause',
  'Activer pause': '/driver/marquer-pause',
  Terminer: '/terminer-course',
  Réattribuer: '/driver/annuler-course',
  Annuler: '/driver/annuler-course',
};
const hourly = {
  ...ride,
  Démarrer: '/taxi-horraire/demarrer-course',
  Terminer: '/taxi-horraire/terminer-course',
};
const pickup: Record<string, string> = {
  [PICKUP]: '/initiate-course/without-demande',
  'Terminer Pause-stop': '/pick/end-pause',
  'Activer pause': '/pick/pause-initiate',
  Terminer: '/finish-course/without-demande',
};

const toTheEnd = [
  'Accepter',
  'Je me mets en route',
  'Je suis là',
  'Démarrer',
  'Confirmer pause-stop',
  'Terminer pause-stop',
];
const ask =
  (options: Parameters<Simulator['rides']['request']>[0] = {}) =>
  (simulator: Simulator) =>
    simulator.rides.request(options);

export interface Kind {
  /** How many of forty. */
  share: number;
  begin?: (simulator: Simulator) => Promise<unknown>;
  wants: string[];
  calls: Record<string, string>;
  /** How the books must close it, once the driver has taken it. */
  end: 'TERMINEE' | 'ANNULEE' | 'none';
}

export const kinds = {
  ride: { share: 12, begin: ask(), wants: toTheEnd, calls: ride, end: 'TERMINEE' },
  'reduced ride': {
    share: 3,
    begin: ask({ cash: false, reduction: 100 }),
    wants: toTheEnd,
    calls: ride,
    end: 'TERMINEE',
  },
  'ride by the hour': { share: 4, begin: ask({ hourly: true }), wants: toTheEnd, calls: hourly, end: 'TERMINEE' },
  'planned ride': { share: 5, begin: ask({ inMinutes: 20 }), wants: toTheEnd, calls: ride, end: 'TERMINEE' },
  'street pickup': { share: 8, wants: [PICKUP, 'Terminer Pause-stop'], calls: pickup, end: 'TERMINEE' },
  'ride given back': {
    share: 3,
    begin: ask(),
    wants: ['Accepter', 'Réattribuer', 'Annuler'],
    calls: ride,
    end: 'ANNULEE',
  },
  'ride called off': { share: 3, begin: ask(), wants: toTheEnd, calls: ride, end: 'ANNULEE' },
  'ride declined': { share: 1, begin: ask(), wants: ['Décliner'], calls: ride, end: 'none' },
  'ride missed': { share: 1, begin: ask(), wants: [], calls: ride, end: 'none' },
} satisfies Record<string, Kind>;
export type KindName = keyof typeof kinds;
