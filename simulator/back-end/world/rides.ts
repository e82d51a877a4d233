// Taxi rides, from the passenger's request over offers, waiting and pauses to the end.
import type { Account, Accounts } from './accounts';
import { DAY, MINUTE, dayOf, iso, isoOrNone, refuse } from './core';
import type { Core, JsonObject } from './core';
import { DRIVER_SHARE, PASSENGER_SHARE, SPONSOR_SHARE, billOf, pauseCost } from './fares';
import type { Bill } from './fares';
import type { Notices } from './notices';
import { byRoad, nearest, straight } from './places';
import type { Place } from './places';
import type { VehicleClass, Vehicles } from './vehicles';
import type { Wallets } from './wallets';

export type RideStatus =
  | 'ATTENTE'
  | 'ACCEPTEE'
  | 'PROXIMITE'
  | 'ENCOURS'
  | 'PAUSE'
  | 'TERMINEE'
  | 'ANNULEE'
  | 'EXPIREE';

/** One driver is asked; `open` until he answers, the ride is gone or the time is up. */
export interface Offer {
  driver: number;
  notice: string;
  answer: 'open' | 'accepted' | 'declined' | 'missed';
}

export interface Ride {
  id: number;
  status: RideStatus;
  type: VehicleClass;
  hourly: boolean;
  /** Absent for a street pickup. */
  passenger?: number;
  driver?: number;
  vehicle?: number;
  from: Place;
  to: Place;
  km: number;
  approachKm: number;
  cash: boolean;
  reduction: number;
  tolls: number;
  sponsored: boolean;
  forSomebodyElse: boolean;
  /** The contact of the ride itself, where it is not the passenger's. */
  dialling?: string;
  phone?: string;
  offers: Offer[];
  createdAt: number;
  acceptedAt?: number;
  /** The driver has announced his arrival: the paid waiting runs. */
  waitingSince?: number;
  startedAt?: number;
  endedAt?: number;
  cancelledAt?: number;
  cancelReason?: string;
  cancelledBy?: 'driver' | 'passenger';
  pauses: { start: number; end?: number }[];
  pauseRequested: boolean;
  /** The chosen time of a planned ride; it becomes the driver's current ride when he sets off. */
  plannedFor?: number;
  setOff: boolean;
  reminder?: string;
  /** Where a street pickup has been driven. */
  trace: { lat: number; lng: number; head: number }[];
  stars?: number;
  /** The PDF invoices that the app has sent. */
  invoices: string[];
}

export interface RideOptions {
  type?: VehicleClass;
  cash?: boolean;
  hourly?: boolean;
  /** When the passenger wants to leave, if not now. */
  plannedFor?: number;
  reduction?: number;
  tolls?: number;
  /** The contact of the person the ride is for, when it is not the passenger. */
  contact?: { dialling: string; phone: string };
  /** The drivers who are asked; by default everybody who is online, free and near enough. */
  drivers?: number[];
}

/** How long a driver has for his answer. */
export const OFFER_TIME = 25_000;
const REMINDER_TIME = 30 * MINUTE;
const LIVE: readonly RideStatus[] = ['ACCEPTEE', 'PROXIMITE', 'ENCOURS', 'PAUSE'];
const PENALTY = 100;
export const FREE_CANCELLATIONS = 3;

const seconds = (from: number, to: number) => Math.max(0, Math.floor((to - from) / 1000));

export type Rides = ReturnType<typeof createRides>;

export function createRides(core: Core, people: Accounts, garage: Vehicles, wallets: Wallets, notices: Notices) {
  const rides = new Map<number, Ride>();
  const whenFinished: ((ride: Ride) => void)[] = [];
  const { now } = core;
  const { account, userRecord } = people;

  const ride = (id: unknown): Ride => rides.get(Number(id)) ?? refuse(404, 'Cette course n’existe pas.');
  const currentRide = (driver: number) => {
    for (const ride of rides.values()) {
      if (ride.driver === driver && LIVE.includes(ride.status) && (!ride.plannedFor || ride.setOff)) return ride;
    }
    return undefined;
  };
  /** The ride, if it is this driver's. */
  const drivenRide = (driver: Account, id: unknown): Ride => {
    const found = ride(id);
    return found.driver === driver.id ? found : refuse(404, 'Cette course ne vous est pas attribuée.');
  };

  /** Every clock of the ride up to now, or to its end. */
  const bill = (ride: Ride): Bill => {
    const end = ride.endedAt ?? ride.cancelledAt ?? now();
    const pauses = ride.pauses.map(pause => seconds(pause.start, pause.end ?? end));
    return billOf({
      ...ride,
      waited: ride.waitingSince ? seconds(ride.waitingSince, ride.startedAt ?? end) : 0,
      driven: ride.startedAt ? seconds(ride.startedAt, end) : 0,
      pauses,
    });
  };
  /** The price told beforehand: no waiting, no pause. */
  const quote = (ride: Ride): Bill => billOf({ ...ride, waited: 0, driven: 0, pauses: [] });

  function addRide(given: Pick<Ride, 'from' | 'to' | 'type'> & Partial<Ride>): Ride {
    const made: Ride = {
      id: core.nextId(),
      status: 'ATTENTE',
      hourly: false,
      km: byRoad(given.from, given.to),
      approachKm: 0,
      cash: true,
      reduction: 0,
      tolls: 0,
      sponsored: false,
      forSomebodyElse: false,
      offers: [],
      createdAt: now(),
      pauses: [],
      pauseRequested: false,
      setOff: false,
      trace: [],
      invoices: [],
      ...given,
    };
    rides.set(made.id, made);
    return made;
  }

  function rideRecord(of: Ride): JsonObject {
    const done = of.status === 'TERMINEE';
    const amounts = done ? bill(of) : quote(of);
    const running = bill(of);
    const end = of.endedAt ?? of.cancelledAt ?? now();
    const driver = of.driver === undefined ? undefined : people.accounts.get(of.driver);
    const vehicle = of.vehicle === undefined ? undefined : garage.vehicles.get(of.vehicle);
    const passenger = of.passenger === undefined ? undefined : people.accounts.get(of.passenger);
    return {
      id: of.id,
      passager: passenger ? userRecord(passenger) : null,
      conducteur: driver ? userRecord(driver) : null,
      debutAttente: isoOrNone(of.waitingSince),
      dateHeureDepart: isoOrNone(of.startedAt),
      dateHeureArrivee: isoOrNone(of.endedAt),
      lieuDepart: of.from.nom,
      departLng: of.from.lng,
      departLat: of.from.lat,
      lieuArrive: of.to.nom,
      arriveeLng: of.to.lng,
      arriveeLat: of.to.lat,
      nbrePlace: 1,
      distance: of.km,
      moyenTransport: of.type,
      statut: of.status,
      dateCreation: iso(of.createdAt),
      dateAnnulation: isoOrNone(of.cancelledAt),
      vues: of.offers.length,
      prixEstime: quote(of).total,
      prixFinal: amounts.total,
      commission: amounts.commission,
      tva: amounts.tax,
      assurance: amounts.insurance,
      vehicule: vehicle ? garage.vehicleRecord(vehicle) : null,
      prixPromo: amounts.paid,
      reduction: amounts.reduction,
      prixConducteur: amounts.driver,
      pauseRequested: of.pauseRequested,
      pauses: of.pauses.map(({ start, end }) => ({
        start: iso(start),
        // A pause that runs has no end yet.
        end: isoOrNone(end),
        montant: pauseCost(of.type, seconds(start, end ?? now())),
      })),
      distanceIncitation: of.approachKm,
      paiementLiquid: of.cash,
      planifier: of.plannedFor !== undefined,
      heure_depart_choisie: isoOrNone(of.plannedFor),
      ligne: of.trace,
      tel: of.phone ?? null,
      indicatifTel: of.dialling ?? null,
      pour_autrui: of.forSomebodyElse,
      prix_attente: running.waiting,
      position: driver?.position ? positionRecord(driver) : null,
      temps_pauses: of.pauses.reduce((sum, pause) => sum + seconds(pause.start, pause.end ?? end), 0),
      cout_pause: running.pauses,
      duree_course: of.startedAt ? seconds(of.startedAt, end) : 0,
      duree_attente: of.waitingSince ? seconds(of.waitingSince, of.startedAt ?? end) : 0,
      typeCourse: of.hourly ? 'HORAIRE' : 'NORMAL',
      montant_peages: of.tolls,
      relancerLe: null,
    };
  }
  /** The invoice: its lines add up, from the passenger's price down to the driver's share. */
  function billRecord(of: Ride): JsonObject {
    const amounts = bill(of);
    const { passager, conducteur, duree_course, duree_attente, temps_pauses } = rideRecord(of);
    const point = ({ nom, lat, lng }: Place) => ({ id: 0, nom, lat, lng });
    return {
      type: of.type,
      distance_parcourue: of.km,
      duree_course: duree_course!,
      hlp: { distance: of.approachKm, cout: amounts.approach },
      attente: { duree: duree_attente!, cout: amounts.waiting },
      pauses: { duree: temps_pauses!, cout: amounts.pauses },
      assurance: amounts.insurance,
      cout_sur_distance: amounts.distance,
      cout_sur_temps: amounts.time,
      cout_total: amounts.total,
      cout_reduit: amounts.reduction ? amounts.paid : null,
      commission_conducteur: amounts.fromDriver,
      commission_client: amounts.fromPassenger,
      cout_conducteur: amounts.driver,
      pourcentageConducteur: DRIVER_SHARE,
      pourcentageClient: PASSENGER_SHARE,
      paiement_wallet: !of.cash,
      lieu_depart: point(of.from),
      lieu_arrive: point(of.to),
      passager: passager!,
      conducteur: conducteur!,
      montant_du: 0,
      montant_peages: of.tolls,
      nbr_peages: of.tolls ? 1 : 0,
      montant_parrain: amounts.toSponsor,
      pourcentage_parrain: of.sponsored ? SPONSOR_SHARE : 0,
    };
  }
  const positionRecord = ({ id, position }: Account): JsonObject | null =>
    position
      ? {
          id,
          lieu: nearest(position).nom,
          longitude: position.lng,
          latitude: position.lat,
          updatedAt: iso(position.at),
          createdAt: iso(position.at),
          headingAccuracy: position.heading,
        }
      : null;

  function offerTo(driver: Account, of: Ride) {
    const data: JsonObject = {
      courseInfo: rideRecord(of),
      courseId: of.id,
      nameDepart: of.from.nom,
      latDepart: of.from.lat,
      lngDepart: of.from.lng,
      nameArrivee: of.to.nom,
      latArrivee: of.to.lat,
      lngArrivee: of.to.lng,
      distanceHLP: of.approachKm,
      montantHLP: quote(of).approach,
    };
    const text = `Nouvelle course de <b>${of.from.nom}</b> à <b>${of.to.nom}</b>.`;
    const notice = notices.notify(driver.id, { kind: 'nouvelle_course', text, data });
    of.offers.push({ driver: driver.id, notice, answer: 'open' });
  }
  /** Ends the offers that are still open, for everybody but the one who took the ride. */
  function closeOffers(of: Ride, answer: Offer['answer']) {
    for (const offer of of.offers) {
      if (offer.answer !== 'open') continue;
      offer.answer = answer;
      notices.changeNotice(offer.notice, { seen: true });
    }
  }

  function requestRide(passenger: number, from: Place, to: Place, options: RideOptions = {}): Ride {
    const { contact, drivers, ...given } = options;
    const asked = drivers?.map(account) ?? freeDrivers(from, options.type);
    const type = options.type ?? (asked[0] && garage.drivenBy(asked[0])?.type) ?? 'ZEM';
    const position = asked[0]?.position;
    const made = addRide({
      ...given,
      type,
      passenger: account(passenger).id,
      from,
      to,
      approachKm: position ? byRoad(position, from) : 0.8,
      forSomebodyElse: contact !== undefined,
      ...contact,
    });
    for (const driver of asked) offerTo(driver, made);
    return made;
  }
  const freeDrivers = (from: Place, type?: VehicleClass) =>
    [...people.accounts.values()].filter(
      driver =>
        driver.online &&
        !driver.played &&
        !currentRide(driver.id) &&
        (!type || garage.drivenBy(driver)?.type === type) &&
        (!driver.position || straight(driver.position, from) <= driver.radius),
    );

  function answerOffer(driver: Account, id: unknown, accepted: boolean) {
    const of = ride(id);
    const offer = of.offers.findLast(offer => offer.driver === driver.id);
    // An answer that comes twice, because its reply was lost, counts once.
    if (offer && offer.answer === (accepted ? 'accepted' : 'declined')) return;
    if (offer?.answer !== 'open') refuse(409, 'Cette demande de course n’est plus disponible.');
    if (accepted && !of.plannedFor && currentRide(driver.id)) refuse(409, 'Vous avez déjà une course en cours.');
    offer.answer = accepted ? 'accepted' : 'declined';
    notices.changeNotice(offer.notice, { seen: true });
    if (accepted) give(of, driver);
  }
  function give(of: Ride, driver: Account) {
    const vehicle = garage.drivenBy(driver);
    Object.assign(of, { status: 'ACCEPTEE', driver: driver.id, vehicle: vehicle?.id, acceptedAt: now() });
    closeOffers(of, 'missed');
  }

  /** Puts an action on a ride: done already counts as done, and an impossible one says why. */
  function step(of: Ride, done: boolean, from: readonly RideStatus[], why: string, act: () => void) {
    if (done) return;
    if (!from.includes(of.status)) refuse(409, of.status === 'ANNULEE' ? 'Cette course a été annulée.' : why);
    act();
  }
  const RIDING = ['ENCOURS', 'PROXIMITE'] as const;

  const arrive = (of: Ride) =>
    step(of, of.waitingSince !== undefined, ['ACCEPTEE'], 'Cette course n’attend plus votre arrivée.', () => {
      of.waitingSince = now();
      // Whoever is there has set off, also without saying so.
      if (of.plannedFor) setOff(of);
    });
  const startRide = (of: Ride) =>
    step(of, of.startedAt !== undefined && LIVE.includes(of.status), ['ACCEPTEE'], 'Cette course ne peut plus démarrer.', () => {
      if (!of.waitingSince) refuse(409, 'Veuillez d’abord signaler votre arrivée au point de départ.');
      Object.assign(of, { status: 'ENCOURS', startedAt: now() });
    });
  const pause = (of: Ride) =>
    step(of, of.status === 'PAUSE', RIDING, 'Seule une course en cours peut être mise en pause.', () => {
      of.pauses.push({ start: now() });
      Object.assign(of, { status: 'PAUSE', pauseRequested: false });
    });
  const endPause = (of: Ride) =>
    step(of, RIDING.includes(of.status as 'ENCOURS'), ['PAUSE'], 'Cette course n’est pas en pause.', () => {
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
    const driver = account(of.driver);
    const { total, driver: earned, reduction } = bill(of);
    const line = { ride: of.id, way: of.cash ? 'ESPECES' : 'PORTEFEUILLE', at: of.endedAt! };
    if (!of.cash) wallets.book(driver, { ...line, amount: earned, incoming: true, title: 'Course' });
    else {
      wallets.book(driver, { ...line, amount: total - earned, incoming: false, title: 'Commission course' });
      if (reduction) wallets.book(driver, { ...line, amount: reduction, incoming: true, title: 'Promotion remboursée' });
    }
    for (const tell of whenFinished) tell(of);
  }

  const cancel = (of: Ride, by: 'driver' | 'passenger', reason: string) =>
    step(of, of.status === 'ANNULEE', ['ATTENTE', 'ACCEPTEE'], 'Cette course ne peut plus être annulée.', () => {
      Object.assign(of, { status: 'ANNULEE', cancelledAt: now(), cancelledBy: by, cancelReason: reason });
      closeOffers(of, 'missed');
      if (of.reminder) notices.changeNotice(of.reminder, { 'data.done': true });
    });
  const cancellationsToday = (driver: Account) =>
    [...rides.values()].filter(
      ride => ride.driver === driver.id && ride.cancelledBy === 'driver' && dayOf(ride.cancelledAt!) === dayOf(now()),
    ).length;

  return {
    rides,
    whenFinished,
    ride,
    currentRide,
    drivenRide,
    bill,
    addRide,
    rideRecord,
    billRecord,
    positionRecord,
    settle,
    requestRide,
    answerOffer,
    /** May this driver still answer? */
    offerOpen: (driver: number, id: unknown) =>
      rides.get(Number(id))?.offers.some(offer => offer.driver === driver && offer.answer === 'open') ?? false,
    /** The passenger gives up before anybody has taken the ride. */
    withdrawRide: (id: number) => {
      const of = ride(id);
      if (of.status !== 'ATTENTE') return;
      of.status = 'EXPIREE';
      closeOffers(of, 'missed');
    },
    /** Another driver is faster. */
    takeRide: (id: number, driver: number) => {
      const of = ride(id);
      if (of.status === 'ATTENTE') give(of, account(driver));
    },
    arrive,
    startRide,
    pause,
    endPause,
    answerPause,
    finishRide,
    /** The passenger asks for a stop on the way. */
    requestPause: (id: number) => {
      const of = ride(id);
      if (RIDING.includes(of.status as 'ENCOURS') && !of.hourly) of.pauseRequested = true;
    },
    cancelByPassenger: (id: number, reason = 'Le passager a changé d’avis.') => cancel(ride(id), 'passenger', reason),
    cancelByDriver: (of: Ride, reason: string) => {
      const known = of.status === 'ANNULEE';
      cancel(of, 'driver', reason);
      const driver = account(of.driver);
      if (known || cancellationsToday(driver) <= FREE_CANCELLATIONS) return;
      wallets.book(driver, { amount: PENALTY, incoming: false, title: 'Pénalité d’annulation', way: 'PORTEFEUILLE', ride: of.id });
    },
    cancellationsToday,
    plannedRides: (driver: Account) =>
      [...rides.values()]
        .filter(ride => ride.driver === driver.id && ride.status === 'ACCEPTEE' && ride.plannedFor && !ride.setOff)
        .sort((a, b) => a.plannedFor! - b.plannedFor!),
    /** Reminds the driver of a planned ride; by itself this happens half an hour before. */
    remind: (id: number) => remind(ride(id)),
    setOff,
    /** Brings offers and reminders up to the clock. */
    tickRides: () => {
      for (const of of rides.values()) {
        if (of.status === 'ATTENTE' && now() - of.createdAt >= OFFER_TIME) {
          of.status = 'EXPIREE';
          closeOffers(of, 'missed');
        }
        const due = of.plannedFor !== undefined && of.plannedFor - now() < REMINDER_TIME;
        if (due && of.status === 'ACCEPTEE' && !of.setOff && !of.reminder) remind(of);
      }
    },
    ridesOnDay: (driver: Account, day: string) =>
      [...rides.values()]
        .filter(
          ride =>
            ride.driver === driver.id &&
            (ride.status === 'TERMINEE' || ride.status === 'ANNULEE') &&
            Math.abs(ride.createdAt - Date.parse(day)) < 2 * DAY &&
            dayOf(ride.createdAt) === day,
        )
        .sort((a, b) => b.createdAt - a.createdAt),
  };

  /** The driver sets off for a planned ride, which becomes his current one. */
  function setOff(of: Ride) {
    if (of.status !== 'ACCEPTEE' || !of.plannedFor) refuse(404, 'Cette course planifiée n’est plus disponible.');
    const current = currentRide(of.driver!);
    if (current && current !== of) refuse(409, 'Terminez d’abord votre course en cours.');
    of.setOff = true;
    if (of.reminder) notices.changeNotice(of.reminder, { 'data.done': true });
  }
  function remind(of: Ride) {
    const { id, driver } = of;
    const data = { done: false, course: { id, lieuDepart: of.from.nom, lieuArrive: of.to.nom } };
    const text = `Rappel : votre course planifiée part de <b>${of.from.nom}</b>.`;
    of.reminder = notices.notify(account(driver).id, { kind: 'course_planifiee', text, data });
  }
}
