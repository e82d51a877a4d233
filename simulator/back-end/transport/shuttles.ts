// Airport shuttle rides, which the platform's office gives to a driver.
import type { Account } from '../accounts/world';
import { dayOf, iso, isoOrNone, refuse } from '../core';
import type { JsonObject } from '../core';
import { billOf } from '../rides/fares';
import { kmByRoad } from '../places';
import type { Place } from '../places';
import type { VehicleClass } from '../../../src/lib/vehicles';
import type { World } from '../world';

interface Shuttle {
  id: number;
  driver: number;
  passenger: number;
  from: Place;
  to: Place;
  type: VehicleClass;
  seats: number;
  state: 'ATTRIBUEE' | 'ENCOURS' | 'TERMINEE' | 'ANNULEE';
  departure: number;
  createdAt: number;
  startedAt?: number;
  endedAt?: number;
  cancelledAt?: number;
}

export function createShuttles({ core, messages, accounts, wallet }: World) {
  const shuttles = new Map<number, Shuttle>();

  const shuttle = (driver: Account, id: unknown): Shuttle => {
    const found = shuttles.get(Number(id));
    return found?.driver === driver.id ? found : refuse(404, 'Cette course n’existe pas.');
  };
  const bill = ({ type, from, to }: Shuttle) =>
    billOf({
      type,
      km: kmByRoad(from, to),
      hourly: false,
      approachKm: 0,
      waited: 0,
      driven: 0,
      pauses: [],
      tolls: 0,
      reduction: 0,
      sponsored: false,
    });

  function shuttleRecord(of: Shuttle): JsonObject {
    const amounts = bill(of);
    const passenger = accounts.get(of.passenger);
    return {
      id: of.id,
      lieuDepart: { id: 0, ...of.from },
      lieuArrive: { id: 0, ...of.to },
      distance: kmByRoad(of.from, of.to),
      nbrSieges: of.seats,
      moyenTransport: of.type,
      statut: of.state,
      prix_conducteur: amounts.driver,
      prix_promo: amounts.total,
      prix_total: amounts.total,
      tva: amounts.tax,
      commission: amounts.commission,
      assurance: amounts.insurance,
      reduction: 0,
      passager: accounts.userRecord(passenger),
      conducteur: accounts.userRecord(accounts.get(of.driver)),
      vehiculeId: null,
      dateHeureDepart: isoOrNone(of.startedAt),
      dateHeureArrivee: isoOrNone(of.endedAt),
      dateCreation: iso(of.createdAt),
      dateAnnulation: isoOrNone(of.cancelledAt),
      penaliteAnnulation: 0,
      pour_autrui: false,
      estPayer: of.state === 'TERMINEE',
      indicatifTel: passenger.dialling,
      tel: passenger.phone,
      dateheure_depart_choisie: iso(of.departure),
    };
  }
  const shuttlesOf = (driver: Account) =>
    [...shuttles.values()].filter(of => of.driver === driver.id).sort((a, b) => a.departure - b.departure);

  return {
    all: shuttles,
    get: shuttle,
    record: shuttleRecord,
    /** The office gives a driver a shuttle ride. */
    assign: (
      given: Pick<Shuttle, 'driver' | 'passenger' | 'from' | 'to' | 'departure'> & Partial<Shuttle>,
      quiet = false,
    ) => {
      const made: Shuttle = {
        id: core.nextId(),
        type: 'ZEM',
        seats: 1,
        state: 'ATTRIBUEE',
        createdAt: core.now(),
        ...given,
      };
      shuttles.set(made.id, made);
      const text = `Une navette vous est attribuée au départ de <b>${made.from.nom}</b>.`;
      if (!quiet)
        messages.notify(made.driver, { kind: 'nouvelle_course_manuelle', text, data: { courseId: { id: made.id } } });
      return made;
    },
    next: (driver: Account) =>
      shuttlesOf(driver).find(
        of => of.state === 'ENCOURS' || (of.state === 'ATTRIBUEE' && dayOf(of.departure) >= dayOf(core.now())),
      ),
    onDay: (driver: Account, day: string) => shuttlesOf(driver).filter(of => dayOf(of.departure) === day),
    start: (driver: Account, id: unknown): Shuttle => {
      const of = shuttle(driver, id);
      if (of.state === 'ATTRIBUEE') return Object.assign(of, { state: 'ENCOURS', startedAt: core.now() });
      return of.state === 'ENCOURS' ? of : refuse(409, 'Cette course ne peut plus démarrer.');
    },
    /** The office takes a ride back that is not over. */
    cancel: (driver: Account) => {
      const of = shuttlesOf(driver).find(({ state }) => state === 'ENCOURS' || state === 'ATTRIBUEE');
      if (!of) throw new Error('Ce conducteur n’a pas de navette. / This driver has no shuttle ride.');
      Object.assign(of, { state: 'ANNULEE', cancelledAt: core.now() });
    },
    end: (driver: Account, id: unknown): Shuttle => {
      const of = shuttle(driver, id);
      if (of.state === 'TERMINEE') return of;
      if (of.state !== 'ENCOURS') refuse(409, 'Cette course n’est pas en cours.');
      wallet.book(driver, { amount: bill(of).driver, incoming: true, title: 'Navette aéroport', way: 'PORTEFEUILLE' });
      return Object.assign(of, { state: 'TERMINEE', endedAt: core.now() });
    },
  };
}
