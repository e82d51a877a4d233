// All rides, with their prices and the records that the app reads.
import type { Account } from '../accounts/world';
import { DAY, dayOf, iso, isoOrNone, refuse } from '../core';
import type { JsonObject } from '../core';
import { DRIVER_SHARE, PASSENGER_SHARE, SPONSOR_SHARE, billOf, pauseCost } from './fares';
import type { Bill } from './fares';
import { kmByRoad, nearest } from '../places';
import { UNDER_WAY, seconds } from './ride';
import type { Ride } from './ride';
import type { World } from '../world';

export function createRides({ core, accounts, vehicles }: World) {
  const rides = new Map<number, Ride>();
  const { now } = core;
  const { userRecord } = accounts;

  const ride = (id: unknown): Ride => rides.get(Number(id)) ?? refuse(404, 'Cette course n’existe pas.');
  const currentRide = (driver: number) => {
    for (const ride of rides.values()) {
      if (ride.driver === driver && UNDER_WAY.includes(ride.status) && (!ride.plannedFor || ride.setOff)) return ride;
    }
    return undefined;
  };
  const drivenRide = (driver: Account, id: unknown): Ride => {
    const found = ride(id);
    return found.driver === driver.id ? found : refuse(404, 'Cette course ne vous est pas attribuée.');
  };

  /** Every clock of the ride up to now, or to its end. */
  const clocks = (ride: Ride) => {
    const end = ride.endedAt ?? ride.cancelledAt ?? now();
    return {
      waited: ride.waitingSince ? seconds(ride.waitingSince, ride.startedAt ?? end) : 0,
      driven: ride.startedAt ? seconds(ride.startedAt, end) : 0,
      pauses: ride.pauses.map(pause => seconds(pause.start, pause.end ?? end)),
    };
  };
  const bill = (ride: Ride): Bill => billOf({ ...ride, ...clocks(ride) });
  /** The price told beforehand: no waiting, no pause. */
  const quote = (ride: Ride): Bill => billOf({ ...ride, waited: 0, driven: 0, pauses: [] });

  function addRide(given: Pick<Ride, 'from' | 'to' | 'type'> & Partial<Ride>): Ride {
    const made: Ride = {
      id: core.nextId(),
      status: 'ATTENTE',
      hourly: false,
      km: kmByRoad(given.from, given.to),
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
    const { waited, driven, pauses } = clocks(of);
    const driver = of.driver === undefined ? undefined : accounts.all.get(of.driver);
    const vehicle = of.vehicle === undefined ? undefined : vehicles.all.get(of.vehicle);
    const passenger = of.passenger === undefined ? undefined : accounts.all.get(of.passenger);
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
      vehicule: vehicle ? vehicles.record(vehicle) : null,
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
      temps_pauses: pauses.reduce((sum, pause) => sum + pause, 0),
      cout_pause: running.pauses,
      duree_course: driven,
      duree_attente: waited,
      typeCourse: of.hourly ? 'HORAIRE' : 'NORMAL',
      montant_peages: of.tolls,
      relancerLe: null,
    };
  }
  /** The invoice: its lines add up, from the passenger's price down to the driver's share. */
  function billRecord(of: Ride): JsonObject {
    const amounts = bill(of);
    const { passager, conducteur, duree_course, duree_attente, temps_pauses } = rideRecord(of);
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
      lieu_depart: { id: 0, ...of.from },
      lieu_arrive: { id: 0, ...of.to },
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

  const ridesOf = (driver: Account) => [...rides.values()].filter(ride => ride.driver === driver.id);

  return {
    all: rides,
    get: ride,
    current: currentRide,
    own: drivenRide,
    bill,
    quote,
    add: addRide,
    record: rideRecord,
    billRecord,
    positionRecord,
    cancellationsToday: (driver: Account) =>
      ridesOf(driver).filter(ride => ride.cancelledBy === 'driver' && dayOf(ride.cancelledAt!) === dayOf(now())).length,
    /** Taken, but for later. */
    planned: (driver: Account) =>
      ridesOf(driver)
        .filter(ride => ride.status === 'ACCEPTEE' && ride.plannedFor && !ride.setOff)
        .sort((a, b) => a.plannedFor! - b.plannedFor!),
    onDay: (driver: Account, day: string) =>
      ridesOf(driver)
        .filter(
          ride =>
            (ride.status === 'TERMINEE' || ride.status === 'ANNULEE') &&
            // Only a near one is worth the look at the calendar.
            Math.abs(ride.createdAt - Date.parse(day)) < 2 * DAY &&
            dayOf(ride.createdAt) === day,
        )
        .sort((a, b) => b.createdAt - a.createdAt),
  };
}
