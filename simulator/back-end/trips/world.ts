// Shared trips that drivers publish, the bookings on them, and alerts for a route.
import { inBenin } from '../../maps/land';
import type { Account } from '../accounts/world';
import { HOUR, iso, refuse } from '../core';
import type { Json, JsonObject } from '../core';
import type { Place } from '../places';
import type { World } from '../world';

type BookingState = 'PASSIF' | 'ACCEPTE' | 'ACTIF' | 'REFUSE';
interface Booking {
  id: number;
  passenger: number;
  seats: number;
  state: BookingState;
  paid: boolean;
  at: number;
}
export interface Trip {
  id: number;
  driver: number;
  /** The trip as its driver wrote it. */
  written: JsonObject;
  bookings: Booking[];
  views: number;
  cancelled?: { at: number; reason: string };
}
/** What the platform adds to a seat's price. */
const COMMISSION = 100;
const TAX = 18;
const INSURANCE = 100;
/** The balance that stands surety for regular trips. */
const SURETY = 500;

export const placeRecord = ({ nom, lat, lng }: Place): JsonObject => ({ id: 0, nom, latitude: lat, longitude: lng });
const steps = (amount: number) => Math.round(amount / 25) * 25;

export function createTrips({ core, accounts, vehicles }: World) {
  const trips = new Map<number, Trip>();
  const alerts: { id: number; owner: number; written: JsonObject }[] = [];

  const trip = (id: unknown): Trip => trips.get(Number(id)) ?? refuse(404, 'Ce trajet n’existe pas.');
  const ownTrip = (driver: Account, id: unknown): Trip => {
    const found = trip(id);
    return found.driver === driver.id ? found : refuse(403, 'Ce trajet n’est pas le vôtre.');
  };
  const departures = ({ written }: Trip): string[] => {
    const regular = Array.isArray(written.periode) ? written.periode : [];
    return (regular.length ? regular : [written.dateHeureDepart]).map(String);
  };
  const seatPrice = (of: Trip) => Number(of.written.prixPublie) || 0;
  const ownTrips = (driver: Account) => [...trips.values()].filter(trip => trip.driver === driver.id);

  function driverRecord(of: Account, vehicle: JsonObject | null): JsonObject {
    const user = accounts.userRecord(of);
    const keys = ['id', 'active', 'userType', 'emailVerified', 'telephoneVerified', 'cniVerified', 'permisVerified'];
    keys.push(
      'pictureVerified',
      'autoMotoVerified',
      'userValidated',
      'rating',
      'userAvatarExt',
      'userAvatarCode',
      'uid',
    );
    const told = Object.fromEntries(keys.map(key => [key, user[key] as Json]));
    return {
      ...told,
      username: of.identity.firstname,
      profile: user.profile!,
      personne: accounts.personRecord(of),
      vehicule: vehicle,
    };
  }
  const bookingRecord = (of: Trip, { id, passenger, seats, state, paid, at }: Booking): JsonObject => ({
    id,
    nbrPlaceReserve: seats,
    fraisVoyage: (seatPrice(of) + COMMISSION + TAX + INSURANCE) * seats,
    fraisSocial: 0,
    statut: state,
    dateReservation: iso(at),
    estPayer: paid,
    idTrajet: of.id,
    idClient: passenger,
  });
  function tripRecord(of: Trip): JsonObject {
    const driver = accounts.get(of.driver);
    const vehicle = vehicles.all.get(Number(of.written.autoId)) ?? vehicles.drivenBy(driver);
    return {
      ...of.written,
      id: of.id,
      idConducteur: of.driver,
      conducteur: driverRecord(driver, vehicle ? vehicles.record(vehicle) : null),
      passagers: of.bookings.map(booking => bookingRecord(of, booking)),
      commission: COMMISSION,
      tva: TAX,
      arrondi: 0,
      vues: of.views,
      statutTrajet: of.cancelled ? 'ANNULE' : '',
      dateAnnulation: of.cancelled ? iso(of.cancelled.at) : null,
      motifAnnulation: of.cancelled?.reason ?? null,
    };
  }
  function listed(user: Account, wanted: (trip: Trip) => boolean): JsonObject {
    const fitting = [...trips.values()]
      .filter(wanted)
      .toSorted((a, b) => departures(a)[0]!.localeCompare(departures(b)[0]!));
    const travels = (of: Trip) =>
      of.bookings.some(({ passenger, state }) => passenger === user.id && state === 'ACTIF');
    return {
      trajetConducteur: fitting.filter(trip => trip.driver === user.id).map(tripRecord),
      trajetPassager: fitting.filter(travels).map(tripRecord),
    };
  }

  return {
    all: trips,
    get: trip,
    record: tripRecord,
    publish: (driver: Account, written: JsonObject): Trip => {
      if (!written.lieuDepart || !written.lieuArrivee) refuse(400, 'Le départ et l’arrivée sont obligatoires.');
      const made: Trip = { id: core.nextId(), driver: driver.id, written, bookings: [], views: 0 };
      trips.set(made.id, made);
      return made;
    },
    update: (driver: Account, { idTrajet, ...written }: JsonObject) => {
      const of = ownTrip(driver, idTrajet);
      // The editor leaves the kind of the trip empty: it stays what it was.
      const given = Object.entries(written).filter(([, value]) => value !== null);
      of.written = { ...of.written, ...Object.fromEntries(given) };
    },
    cancel: (driver: Account, id: unknown, reason: string) => {
      ownTrip(driver, id).cancelled ??= { at: core.now(), reason };
    },
    /** Somebody books seats; on a trip without confirmation he travels at once. */
    book: (id: number, passenger: number, seats = 1): Booking => {
      const of = trip(id);
      const direct = of.written.modeReservation === 'AUTO';
      const made = { id: core.nextId(), passenger, seats, paid: direct, at: core.now() };
      const booking: Booking = { ...made, state: direct ? 'ACTIF' : 'PASSIF' };
      of.bookings.push(booking);
      return booking;
    },
    answerBooking: (driver: Account, id: unknown, state: 'ACCEPTE' | 'REFUSE') => {
      const found = ownTrips(driver)
        .flatMap(trip => trip.bookings)
        .find(booking => booking.id === id);
      const booking = found ?? refuse(404, 'Cette réservation n’existe plus.');
      if (booking.state !== 'PASSIF' && booking.state !== state) refuse(409, 'Vous avez déjà répondu à cette demande.');
      booking.state = state;
    },
    onDay: (user: Account, day: string) => listed(user, trip => departures(trip).some(at => at.startsWith(day))),
    toCome: (user: Account) =>
      listed(user, trip => !trip.cancelled && departures(trip).some(at => Date.parse(at) > core.now())),
    /** Free means no other trip of the driver within an hour. */
    isSlotFree: (driver: Account, slot: JsonObject) => {
      const wanted = [slot.dateHeureDepart, slot.dateHeureDepartRetour, slot.periode, slot.periodeRetour].flat();
      const times = wanted.filter(at => typeof at === 'string').map(Date.parse);
      const taken = ownTrips(driver)
        .filter(trip => !trip.cancelled)
        .flatMap(departures)
        .map(Date.parse);
      return !times.some(time => taken.some(other => Math.abs(time - other) < HOUR));
    },
    price: (way: number, km: number): JsonObject => {
      const prix = Math.max(200, steps(km * (way === 2 ? 18 : 25)));
      return {
        prix,
        prixMin: steps(prix * 0.6),
        prixJaune: steps(prix * 1.2),
        prixRouge: steps(prix * 1.5),
        typeTrajetAssurance: km < 50 ? 'COURT' : 'LONG',
      };
    },
    bill: (id: unknown, client: unknown): JsonObject => {
      const of = trip(id);
      const mine = of.bookings.find(booking => booking.passenger === client);
      const booking =
        mine ?? of.bookings.find(booking => booking.paid) ?? refuse(404, 'Aucune facture pour ce trajet.');
      return {
        ...bookingRecord(of, booking),
        virementRecu: false,
        modePaiement: 'PORTEFEUILLE',
        montantAssurance: INSURANCE * booking.seats,
        prixSup: 0,
        siege: [],
        trajet: tripRecord(of),
      };
    },
    surety: (driver: Account, balance: number) => ({
      wallet: balance >= SURETY,
      trajetFound: ownTrips(driver).some(trip => !trip.cancelled && Date.parse(departures(trip)[0]!) > core.now()),
    }),
    checkCountry: (lat: unknown, lng: unknown) => {
      if (!inBenin({ lat: Number(lat), lng: Number(lng) })) refuse(400, 'Le point de départ doit se trouver au Bénin.');
    },
    addAlert: (owner: Account, written: JsonObject) =>
      void alerts.push({ id: core.nextId(), owner: owner.id, written }),
    alerts: (owner: Account): JsonObject[] =>
      alerts
        .filter(alert => alert.owner === owner.id)
        .map(({ id, written }) => ({ ...written, id, sieges: 1, alerteur: owner.id, etat: 'ACTIF' })),
    removeAlert: (owner: Account, id: number) => {
      const index = alerts.findIndex(alert => alert.id === id && alert.owner === owner.id);
      if (index < 0) refuse(404, 'Cette alerte n’existe plus.');
      alerts.splice(index, 1);
    },
  };
}
