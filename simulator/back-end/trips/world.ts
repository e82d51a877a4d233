// Shared trips that drivers publish, the bookings on them, and alerts for a route.
import { Stamp } from '../../../src/lib/stamp';
import { inBenin } from '../../maps/land';
import type { Account } from '../accounts/world';
import { MINUTE, iso, refuse } from '../core';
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
/** One departure: a regular trip has one of these for each of its days, and for each way back. Each knows all of its way. */
interface Trip {
  id: number;
  driver: number;
  /** The trip as its driver wrote it, with its own places and times. */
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
/** In the wall-clock texts that the app writes. */
export const localText = (at: number) => Stamp.local(at).toIso();
const isSame = (one: Json[], other: Json[]) => JSON.stringify(one) === JSON.stringify(other);
const steps = (amount: number) => Math.round(amount / 25) * 25;

const PLACES = ['lieuDepart', 'lieuArrivee', 'pointDeRencontre', 'pointDeDescentePrevu'];
const TIMES = ['dateHeureDepart', 'dateHeureArrive'];
const LISTS = ['periode', 'periodeArrivee'];
const RETURN = 'Retour';

/** Every departure of what a driver has written, each as a trip by itself. */
function legsOf(written: JsonObject): JsonObject[] {
  const empty = Object.fromEntries([
    ...[...PLACES, ...TIMES].map(key => [key + RETURN, null]),
    ...LISTS.flatMap(key => [key, key + RETURN]).map(key => [key, []]),
  ]);
  const legs = (way: '' | typeof RETURN) => {
    const of = (key: string) => written[key + way] ?? null;
    const list = (key: string) => [of(key) ?? []].flat();
    const places = Object.fromEntries(PLACES.map(key => [key, of(key)]));
    const isRegular = list('periode').length > 0;
    const [dates, arrivals] = (isRegular ? LISTS.map(list) : TIMES.map(key => [of(key)])) as [Json[], Json[]];
    return dates.map((date, index) => ({
      ...written,
      ...empty,
      ...places,
      ...(isRegular && { periode: dates, periodeArrivee: arrivals }),
      dateHeureDepart: date,
      dateHeureArrive: arrivals[index] ?? date,
    }));
  };
  return [...legs(''), ...(written.natureTrajet === 'ALLERRETOUR' ? legs(RETURN) : [])];
}

export function createTrips({ core, messages, accounts, vehicles }: World) {
  const trips = new Map<number, Trip>();
  const alerts: { id: number; owner: number; written: JsonObject }[] = [];

  const trip = (id: unknown): Trip => trips.get(Number(id)) ?? refuse(404, 'Ce trajet n’existe pas.');
  const ownTrip = (driver: Account, id: unknown): Trip => {
    const found = trip(id);
    return found.driver === driver.id ? found : refuse(403, 'Ce trajet n’est pas le vôtre.');
  };
  const departure = ({ written }: Trip): string => String(written.dateHeureDepart);
  const daysOf = ({ written }: Trip) => (written.periode ?? []) as Json[];
  const seatPrice = (of: Trip) => Number(of.written.prixPublie) || 0;
  /** What a passenger pays for a seat. */
  const fullPrice = (of: Trip) => seatPrice(of) + COMMISSION + TAX + INSURANCE;
  const ownTrips = (driver: Account) => [...trips.values()].filter(trip => trip.driver === driver.id);

  const isToCome = (trip: Trip) => !trip.cancelled && Date.parse(departure(trip)) > core.now();

  const bookingRecord = (of: Trip, { id, passenger, seats, state, paid, at }: Booking): JsonObject => ({
    id,
    nbrPlaceReserve: seats,
    fraisVoyage: fullPrice(of) * seats,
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
      prix: fullPrice(of),
      idConducteur: of.driver,
      conducteur: {
        ...accounts.userRecord(driver),
        username: driver.identity.firstname,
        personne: accounts.personRecord(driver),
        vehicule: vehicle ? vehicles.record(vehicle) : null,
        typePref: driver.preferences?.userType ?? null,
      },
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
    const fitting = [...trips.values()].filter(wanted).toSorted((a, b) => departure(a).localeCompare(departure(b)));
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
    published: (driver: Account) => ownTrips(driver).filter(trip => !trip.cancelled),
    /** The first departure stands for all of them. */
    publish: (driver: Account, written: JsonObject): Trip => {
      if (!written.lieuDepart || !written.lieuArrivee) refuse(400, 'Le départ et l’arrivée sont obligatoires.');
      const made = legsOf(written).map((leg): Trip => {
        const id = core.nextId();
        return { id, driver: driver.id, written: leg, bookings: [], views: 0 };
      });
      for (const trip of made) trips.set(trip.id, trip);
      return made[0]!;
    },
    update: (driver: Account, { idTrajet, ...written }: JsonObject) => {
      const of = ownTrip(driver, idTrajet);
      const days = daysOf(of);
      const others = ownTrips(driver).filter(other => other !== of && days.length > 0 && isSame(daysOf(other), days));
      // The editor leaves the kind of the trip empty: it stays what it was.
      const given = Object.entries(written).filter(([, value]) => value !== null);
      of.written = { ...of.written, ...Object.fromEntries(given) };
      // The other days of a regular trip go by what it says of them now.
      const { periode, periodeArrivee } = of.written as Record<string, Json[]>;
      for (const other of others) {
        const index = days.indexOf(departure(other));
        const times = { dateHeureDepart: periode![index]!, dateHeureArrive: periodeArrivee![index]! };
        other.written = { ...other.written, periode: periode!, periodeArrivee: periodeArrivee!, ...times };
      }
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
    /** Everybody who travelled is asked what the others were like. */
    end: (id: number, notice: { at?: number; seen?: boolean; quiet?: boolean } = {}) => {
      const of = trip(id);
      const driver = accounts.get(of.driver);
      const travelled = of.bookings
        .filter(({ state }) => state === 'ACTIF')
        .map(({ passenger }) => accounts.get(passenger));
      const { lieuDepart, lieuArrivee, dateHeureArrive } = of.written as Record<string, JsonObject>;
      const data = {
        idTrajet: of.id,
        depart: lieuDepart!.nom!,
        arrivee: lieuArrivee!.nom!,
        heureDepart: new Date(departure(of)),
        heureArrivee: new Date(String(dateHeureArrive)),
        idConducteur: driver.id,
        nomConducteur: driver.identity.firstname,
        passagers: travelled.map(({ id, identity }) => ({ passager: id, username: identity.firstname })),
      };
      const text = 'Comment s’est passé votre trajet ? Donnez votre avis.';
      for (const { id } of [driver, ...travelled]) {
        messages.notify(id, { kind: 'trajet_end', type: 'trajet_end', text, data, ...notice });
      }
    },
    /** Whoever has a yes pays, and travels. */
    pay: (id: number) => {
      const booking = [...trips.values()].flatMap(trip => trip.bookings).find(booking => booking.id === id);
      if (booking?.state !== 'ACCEPTE') refuse(409, 'Le conducteur n’a pas accepté cette demande.');
      else Object.assign(booking, { state: 'ACTIF', paid: true });
    },
    answerBooking: (driver: Account, id: unknown, state: 'ACCEPTE' | 'REFUSE') => {
      const found = ownTrips(driver)
        .flatMap(trip => trip.bookings)
        .find(booking => booking.id === id);
      const booking = found ?? refuse(404, 'Cette réservation n’existe plus.');
      if (booking.state !== 'PASSIF' && booking.state !== state) refuse(409, 'Vous avez déjà répondu à cette demande.');
      booking.state = state;
    },
    onDay: (user: Account, day: string) => listed(user, trip => departure(trip).startsWith(day)),
    /** Those that the driver has published, the next one first. */
    coming: (driver: Account) =>
      ownTrips(driver)
        .filter(isToCome)
        .toSorted((a, b) => departure(a).localeCompare(departure(b))),
    toCome: (user: Account) => listed(user, isToCome),
    /** Free means that no trip of the driver leaves in the same minute. */
    isSlotFree: (driver: Account, slot: JsonObject) => {
      const wanted = [slot.dateHeureDepart, slot.dateHeureDepartRetour, slot.periode, slot.periodeRetour].flat();
      const minute = (at: string) => Math.floor(Date.parse(at) / MINUTE);
      const taken = new Set(ownTrips(driver).flatMap(trip => (trip.cancelled ? [] : minute(departure(trip)))));
      return !wanted.some(at => typeof at === 'string' && taken.has(minute(at)));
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
      trajetFound: ownTrips(driver).some(isToCome),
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
