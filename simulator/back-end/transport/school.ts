// School transport: the children, the driver's trips and each child's way through them.
import type { Account } from '../accounts/world';
import { dayOf, iso, isoOrNone, refuse } from '../core';
import type { JsonObject } from '../core';
import { kmByRoad } from '../places';
import type { Place } from '../places';
import type { World } from '../world';

interface Child {
  id: number;
  firstname: string;
  lastname: string;
  girl: boolean;
  birthday: string;
  allergies: string;
  needs: string;
  home: Place;
  school: Place;
  parent: number;
  /** Whether the parent pays the driver in cash. */
  cash: boolean;
  picture: string;
  addedAt: number;
}
interface ChildSteps {
  child: Child;
  /** The driver is at the meeting point, the child is on board, the child is there. */
  waitingAt?: number;
  boardedAt?: number;
  arrivedAt?: number;
}
interface SchoolTrip {
  id: number;
  driver: number;
  state: 'ATTENTE' | 'ENCOURS' | 'TERMINEE' | 'ANNULEE';
  departure: number;
  outbound: boolean;
  steps: ChildSteps[];
  startedAt?: number;
  endedAt?: number;
}

const SHARE = 0.8;
const priceOf = (child: Child) => Math.round((300 + 100 * kmByRoad(child.home, child.school)) / 25) * 25;
const driverPrice = (child: Child) => Math.round(priceOf(child) * SHARE);
const sum = (steps: ChildSteps[], of: (child: Child) => number) =>
  steps.reduce((total, { child }) => total + of(child), 0);
const point = (place: Place): JsonObject => ({ id: 0, ...place });
/** The day alone: the hour stands beside it. */
const midnight = (at: number) => `${dayOf(at)}T00:00:00.000Z`;
const clock = (at: number) => new Date(at).toTimeString().slice(0, 5);

export function createSchool({ core, files, accounts, messages, wallet }: World) {
  const children = new Map<number, Child>();
  const schoolTrips = new Map<number, SchoolTrip>();

  const trip = (driver: Account, id: unknown): SchoolTrip => {
    const found = schoolTrips.get(Number(id));
    return found?.driver === driver.id ? found : refuse(404, 'Ce trajet n’existe pas.');
  };
  const ends = (of: SchoolTrip, { home, school }: Child) =>
    (of.outbound ? [home, school] : [school, home]) as [Place, Place];
  const nature = ({ departure, outbound }: SchoolTrip) =>
    `${new Date(departure).getHours() < 11 ? 'MATIN' : 'MIDI'}/${outbound ? 'ALLER' : 'RETOUR'}`;

  const childRecord = (of: Child): JsonObject => ({
    id: of.id,
    lastname: of.lastname,
    firstname: of.firstname,
    sexe: of.girl ? 'F' : 'M',
    birthday: of.birthday,
    allergieInfo: of.allergies,
    besoinsSpeciaux: of.needs,
    home: of.home.nom,
    homeLat: of.home.lat,
    homeLng: of.home.lng,
    schoolAdresse: of.school.nom,
    school: 'École primaire La Colombe',
    schoolLat: of.school.lat,
    schoolLng: of.school.lng,
    addAt: iso(of.addedAt),
    codeProfil: of.picture,
    profil_link: files.address(of.picture),
    tarification: {
      id: of.id,
      distance: kmByRoad(of.home, of.school),
      tva: 0,
      prix_total: priceOf(of),
      commission: priceOf(of) - driverPrice(of),
      commission_second: 0,
      prix_conducteur: driverPrice(of),
      assurance: 0,
    },
  });
  function schoolTripRecord(of: SchoolTrip): JsonObject {
    const driver = accounts.userRecord(accounts.get(of.driver));
    const day = { date_depart: midnight(of.departure), heure_depart: clock(of.departure) };
    const stepsOf = ({ child, waitingAt, boardedAt, arrivedAt }: ChildSteps): JsonObject => {
      const [depart, arrivee] = ends(of, child).map(point);
      return {
        id: child.id,
        lastname: child.lastname,
        firstname: child.firstname,
        depart: depart!,
        arrivee: arrivee!,
        attenteAt: isoOrNone(waitingAt),
        startAt: isoOrNone(boardedAt),
        endAt: isoOrNone(arrivedAt),
        photo: files.address(child.picture),
        parent: child.parent,
      };
    };
    /** The children of one parent. */
    const bookingOf = (id: number, steps: ChildSteps[]): JsonObject => {
      const { parent, cash, addedAt } = steps[0]!.child;
      return {
        id,
        type: 'ABONNEMENT',
        nature: nature(of),
        frequence: 'QUOTIDIEN',
        type_vehicule: 'ZEM',
        estPayer: !cash,
        statut: 'ACTIF',
        date_reservation: iso(addedAt),
        mode_paiement: cash ? 'ESPECE' : 'PORTEFEUILLE',
        conducteur: driver,
        trajet_partage: of.steps.length > 1,
        ...day,
        parent: accounts.userRecord(accounts.get(parent)),
        prix_total: sum(steps, priceOf),
        prix_conducteur: sum(steps, driverPrice),
        enfants: steps.map(({ child }) => {
          const [from, to] = ends(of, child).map(point);
          return {
            id: child.id + 1_000_000,
            lieu_depart: from!,
            lieu_arrive: to!,
            ...day,
            distance: kmByRoad(child.home, child.school),
            assurance: 0,
            prix_conducteur: driverPrice(child),
            commission: priceOf(child) - driverPrice(child),
            prix_total: priceOf(child),
            estPayer: !cash,
            reservation: id,
            enfant: childRecord(child),
          };
        }),
        enfant_etapes: steps.map(stepsOf),
      };
    };
    const parents = [...new Set(of.steps.map(({ child }) => child.parent))];
    const families = parents.map(parent => of.steps.filter(({ child }) => child.parent === parent));
    return {
      id: of.id,
      statut: of.state,
      conducteur: driver,
      reservation: families.map((steps, index) => bookingOf(of.id + (index + 1) * 1_000_000, steps)),
      ...day,
      date_heure_depart: isoOrNone(of.startedAt),
      date_heure_arrivee: isoOrNone(of.endedAt),
      enfant_etapes: of.steps.map(stepsOf),
      prix_total_conducteur: sum(of.steps, driverPrice),
    };
  }

  function step(driver: Account, id: unknown, child: unknown, act: (steps: ChildSteps, of: SchoolTrip) => void) {
    const of = trip(driver, id);
    if (of.state !== 'ENCOURS') refuse(409, 'Ce trajet n’est pas en cours.');
    act(of.steps.find(steps => steps.child.id === child) ?? refuse(404, 'Cet enfant n’est pas du trajet.'), of);
  }

  return {
    children,
    trips: schoolTrips,
    /** Only the driver of one of their trips may know a child. */
    child: (driver: Account, id: number): JsonObject => {
      const found = [...schoolTrips.values()]
        .filter(of => of.driver === driver.id)
        .flatMap(({ steps }) => steps)
        .find(({ child }) => child.id === id);
      return found ? childRecord(found.child) : refuse(404, 'Cet enfant n’existe pas.');
    },
    record: schoolTripRecord,
    get: trip,
    addChild: (given: Omit<Child, 'addedAt'>): Child => {
      const child = { addedAt: core.now(), ...given };
      children.set(child.id, child);
      return child;
    },
    add: (driver: Account, departure: number, outbound: boolean, of: Child[], more: Partial<SchoolTrip> = {}) => {
      const steps = of.map(child => ({ child }));
      const made: SchoolTrip = {
        id: core.nextId(),
        driver: driver.id,
        state: 'ATTENTE',
        departure,
        outbound,
        steps,
        ...more,
      };
      schoolTrips.set(made.id, made);
      return made;
    },
    /** The driver hears of a trip that is theirs from now on. */
    announce: (of: Pick<SchoolTrip, 'driver' | 'departure'>) =>
      messages.notify(of.driver, {
        kind: 'nouveau_voyage_trivano',
        text: 'Un nouveau voyage scolaire vous est attribué.',
        data: { voyage: { date_depart: midnight(of.departure) } },
      }),
    onDay: (driver: Account, day: string) =>
      [...schoolTrips.values()]
        .filter(of => of.driver === driver.id && dayOf(of.departure) === day)
        .sort((a, b) => a.departure - b.departure),
    next: (driver: Account) =>
      [...schoolTrips.values()]
        .filter(
          of =>
            of.driver === driver.id &&
            (of.state === 'ENCOURS' || (of.state === 'ATTENTE' && of.departure > core.now())),
        )
        .sort((a, b) => a.departure - b.departure)[0],
    start: (driver: Account, id: unknown) => {
      const of = trip(driver, id);
      if (of.state === 'ATTENTE') Object.assign(of, { state: 'ENCOURS', startedAt: core.now() });
      else if (of.state !== 'ENCOURS') refuse(409, 'Ce trajet est terminé.');
    },
    meetChild: (driver: Account, id: unknown, child: unknown) =>
      step(driver, id, child, steps => void (steps.waitingAt ??= core.now())),
    boardChild: (driver: Account, id: unknown, child: unknown) =>
      step(driver, id, child, steps => {
        if (!steps.waitingAt) refuse(409, 'Signalez d’abord votre arrivée au point de rendez-vous.');
        steps.boardedAt ??= core.now();
      }),
    /** The last child that arrives ends the trip, and the driver is paid what the parents have not given him in cash. */
    deliverChild: (driver: Account, id: unknown, child: unknown) =>
      step(driver, id, child, (steps, of) => {
        if (!steps.boardedAt) refuse(409, 'Cet enfant n’est pas encore à bord.');
        steps.arrivedAt ??= core.now();
        if (of.steps.some(({ arrivedAt }) => !arrivedAt)) return;
        Object.assign(of, { state: 'TERMINEE', endedAt: core.now() });
        const paid = of.steps.filter(({ child }) => !child.cash);
        const amount = sum(paid, driverPrice);
        if (amount) wallet.book(driver, { amount, incoming: true, title: 'Transport scolaire', way: 'PORTEFEUILLE' });
      }),
  };
}
