// School transport: the children, the driver's trips and each child's way through them.
import type { Account } from '../accounts/world';
import { dayOf, iso, isoOrNone, refuse } from '../core';
import type { JsonObject } from '../core';
import { byRoad } from '../places';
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
export interface SchoolTrip {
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
const priceOf = (child: Child) => Math.round((300 + 100 * byRoad(child.home, child.school)) / 25) * 25;
const driverPrice = (child: Child) => Math.round(priceOf(child) * SHARE);
const point = ({ nom, lat, lng }: Place): JsonObject => ({ id: 0, nom, lat, lng });
const clock = (at: number) => new Date(at).toTimeString().slice(0, 5);

export function createSchool({ core, files, accounts, wallet }: World) {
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
      distance: byRoad(of.home, of.school),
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
    const total = of.steps.reduce((sum, { child }) => sum + priceOf(child), 0);
    const earned = of.steps.reduce((sum, { child }) => sum + driverPrice(child), 0);
    const steps = of.steps.map(({ child, waitingAt, boardedAt, arrivedAt }) => {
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
    });
    const day = { date_depart: iso(of.departure), heure_depart: clock(of.departure) };
    const booking: JsonObject = {
      id: of.id + 1_000_000,
      type: 'ABONNEMENT',
      nature: nature(of),
      frequence: 'QUOTIDIEN',
      type_vehicule: 'ZEM',
      estPayer: true,
      statut: 'ACTIF',
      date_reservation: iso(of.steps[0]!.child.addedAt),
      mode_paiement: 'PORTEFEUILLE',
      conducteur: driver,
      trajet_partage: of.steps.length > 1,
      ...day,
      parent: accounts.userRecord(accounts.get(of.steps[0]!.child.parent)),
      prix_total: total,
      prix_conducteur: earned,
      enfants: of.steps.map(({ child }) => {
        const [from, to] = ends(of, child).map(point);
        return {
          id: child.id + 1_000_000,
          lieu_depart: from!,
          lieu_arrive: to!,
          ...day,
          distance: byRoad(child.home, child.school),
          assurance: 0,
          prix_conducteur: driverPrice(child),
          commission: priceOf(child) - driverPrice(child),
          prix_total: priceOf(child),
          estPayer: true,
          reservation: of.id + 1_000_000,
          enfant: childRecord(child),
        };
      }),
      enfant_etapes: steps,
    };
    return {
      id: of.id,
      statut: of.state,
      conducteur: driver,
      reservation: [booking],
      ...day,
      date_heure_depart: isoOrNone(of.startedAt),
      date_heure_arrivee: isoOrNone(of.endedAt),
      enfant_etapes: steps,
      prix_total_conducteur: earned,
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
    childRecord,
    record: schoolTripRecord,
    get: trip,
    addChild: (given: Omit<Child, 'id' | 'addedAt'>): Child => {
      const child = { id: core.nextId(), addedAt: core.now(), ...given };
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
    /** The last child that arrives ends the trip, and the driver is paid. */
    deliverChild: (driver: Account, id: unknown, child: unknown) =>
      step(driver, id, child, (steps, of) => {
        if (!steps.boardedAt) refuse(409, 'Cet enfant n’est pas encore à bord.');
        steps.arrivedAt ??= core.now();
        if (of.steps.some(({ arrivedAt }) => !arrivedAt)) return;
        Object.assign(of, { state: 'TERMINEE', endedAt: core.now() });
        const amount = of.steps.reduce((sum, { child }) => sum + driverPrice(child), 0);
        wallet.book(driver, { amount, incoming: true, title: 'Transport scolaire', way: 'PORTEFEUILLE' });
      }),
  };
}
