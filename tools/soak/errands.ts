// What a driver does between two rides: the taps that lead there, the call that counts, and the platform's own count of it.
import type { Simulator } from '../../journeys/fixtures';
import { dayAfter } from '../../journeys/time';

/** A button, a tab or an answer by its words, or a field and what is written there. */
export type Step = string | RegExp | readonly [field: string, text: string];

export interface Errand {
  /** What the platform, or somebody else, does first. */
  begin?(simulator: Simulator): Promise<unknown>;
  steps: Step[];
  /** The call that counts; conversations have none. */
  path?: string;
  /** Once it is sent the app sees to it by itself: nobody does it again. */
  isTrusted?: true;
  /** How often the platform has done it by now. */
  count(simulator: Simulator): Promise<number>;
  /** It stands below those of before. */
  isLast?: true;
}

const BELL = /^Messages et notifications/;
const answered = async (simulator: Simulator, path: string) =>
  (await simulator.network.log()).filter(
    entry => entry.method === 'PUT' && entry.path === `/api${path}` && entry.status === 200,
  ).length;

/** A place is found by its name, and the exact point in it is described in the driver's own words. */
const place = (name: string, point: string): Step[] => [
  /^Rechercher un lieu|Bénin/,
  ['Tapez un lieu', name],
  new RegExp(`^${name}`),
  'Suivant',
  [`Rechercher un point de ${point}`, 'Devant la pharmacie'],
  `Confirmer le point de ${point}`,
];

/** `words` are written by nobody else that day. */
export const errands: Record<string, (words: string, round: number) => Errand> = {
  message: words => ({
    begin: simulator => simulator.messages.write({ text: `${words} ?` }),
    steps: [BELL, 'Messages', new RegExp(`${words} \\?`), "C'est compris", ['Message', words], 'Envoyer'],
    isTrusted: true,
    count: simulator => simulator.messages.count({ text: words }),
  }),
  call: () => {
    let channel = '';
    return {
      begin: async simulator => ({ channel } = await simulator.messages.ring()),
      steps: ['Décrocher', 'Raccrocher'],
      count: async simulator => {
        const { calls } = await simulator.messages.state();
        return Number(channel !== '' && calls.every(call => call.channel !== channel));
      },
    };
  },
  'top-up': () => ({
    steps: ['Portefeuille', 'Recharger', 'MTN MoMo', '500', 'Recharger', 'Confirmer'],
    path: '/wallet/credit/momo',
    count: async simulator => (await simulator.state()).driver.balance / 500,
  }),
  withdrawal: () => ({
    steps: ['Portefeuille', 'Retirer', '500 FCFA', 'Retirer'],
    path: '/wallet/demande-virement',
    count: async simulator => (await simulator.wallet.waiting()).length,
  }),
  'carpool request': () => ({
    begin: simulator => simulator.trips.book(),
    steps: ['Historiques', 'Covoiturage', dayAfter(1).name, 'Ouvrir', 'Non', 'Valider'],
    path: '/reservation/accepte',
    count: async simulator =>
      (await simulator.trips.coming()).flatMap(trip => trip.bookings).filter(({ state }) => state !== 'PASSIF').length,
  }),
  'carpool trip': (_, round) => {
    // Each on a day of its own.
    const { iso, name } = dayAfter(1 + round);
    const isNextMonth = iso.slice(0, 7) !== dayAfter(0).iso.slice(0, 7);
    return {
      steps: [
        'Covoiturage',
        /^Trajets ponctuels/,
        /^Aller simple/,
        ...place('Marché Dantokpa', 'rencontre'),
        ...place('Akpakpa', 'dépose'),
        'Suivant',
        ...(isNextMonth ? ['Mois suivant'] : []),
        name,
        'Suivant',
        /^Heure de/,
        /^08 : 15/,
        'Suivant',
        /Bajaj/,
        "Oui, c'est parfait",
        ...[/^Non, je validerai/, /^Bien sûr/, 'Moyen'].flatMap(answer => [answer, 'Suivant']),
        'Publier le trajet',
      ],
      path: '/trajets',
      count: async simulator => (await simulator.trips.coming()).length,
    };
  },
  'rental request': () => {
    let rental: { rental: number } | undefined;
    return {
      begin: async simulator => (rental = await simulator.rentals.request()),
      steps: ['Location', 'Demandes', 'Accepter'],
      path: '/location/action',
      count: async simulator => Number(rental && (await simulator.rentals.state(rental)).state === 'acceptee'),
    };
  },
  'school trip': () => {
    let trip: number | undefined;
    return {
      begin: async simulator => (trip = await simulator.school.assign({ inMinutes: 5, children: 1 })),
      steps: [/^Trivano/, /^(?!.*Elvis).*Merveille/s, 'Je suis en route', 'Je suis là', 'Récupérer', 'Destination'],
      isLast: true,
      path: '/kidway/marquer-point-de-rendevous',
      count: async simulator => (trip ? simulator.school.arrived({ trip }) : 0),
    };
  },
  'airport ride': () => ({
    begin: simulator => simulator.shuttles.assign({ inMinutes: 5 }),
    steps: [/^Aéroport/, 'Démarrer la navette', 'Terminer la navette', 'Oui'],
    path: '/taximanuel/conducteur/terminer',
    count: simulator => simulator.shuttles.ended(),
  }),
  prize: () => ({
    begin: simulator => simulator.rewards.set({ points: 450 }),
    steps: [/^Scores/, 'Lots à gagner', /\D300 points$/, 'Valider'],
    path: '/echanger-point-lot',
    count: async simulator => Math.round((450 - (await simulator.state()).driver.points) / 300),
  }),
  review: words => ({
    begin: simulator => simulator.trips.arrive(),
    steps: [BELL, /Donnez votre avis/, 'Donner un avis', ['Votre avis', words], '4 sur 5', 'Partager'],
    path: '/avis',
    count: async simulator => (await simulator.opinions.written()).filter(({ text }) => text === words).length,
  }),
  ticket: words => ({
    steps: [
      // A new home screen, whose sheet leaves the button free.
      'Actualiser',
      'Signaler un problème',
      'Mes demandes au support',
      /Le bonus de mardi/,
      ['Taper un message', words],
      'Envoyer',
    ],
    path: '/assistance/owner-reply',
    count: async simulator =>
      (await simulator.opinions.tickets()).flatMap(({ answers }) => answers).filter(({ text }) => text === words)
        .length,
  }),
  preferences: () => ({
    steps: [
      'Menu',
      'Profil',
      /^Musique en voiture/,
      'Modifier',
      'Conducteur moto',
      'Un homme',
      ...Array<string>(6).fill("Selon l'envie"),
    ],
    path: '/preferences',
    count: simulator => answered(simulator, '/preferences'),
  }),
};
