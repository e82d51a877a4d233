// Street pickups: rides that a driver starts for somebody met on the road, priced by the way really driven.
import type { Account } from '../accounts/world';
import { refuse } from '../core';
import type { JsonObject } from '../core';
import { kmByRoad, nearest, kmStraight } from '../places';
import type { Place } from '../places';
import type { Ride } from './ride';
import { vehicleClassOf } from '../../../src/lib/vehicles';
import type { World } from '../world';

/** A place as the app sends it; one that only has a position gets the name of what lies nearest. */
const placeOf = (given: unknown): Place | undefined => {
  const { nom, latitude, longitude } = (given ?? {}) as { nom?: string; latitude?: number; longitude?: number };
  if (typeof latitude !== 'number' || typeof longitude !== 'number') return undefined;
  const point = { lat: latitude, lng: longitude };
  return { ...point, nom: nom || nearest(point).nom };
};

export function createPickups({ core, accounts, vehicles, wallet, rides, driving }: World) {
  const sponsorOf = (code: string) => [...accounts.all.values()].find(member => accounts.referralCode(member) === code);

  return {
    start: (driver: Account, form: JsonObject): Ride => {
      const from = placeOf(form.lieuDepart) ?? refuse(400, 'Votre position est inconnue.');
      const type = vehicleClassOf(String(form.type)) ?? refuse(400, 'Veuillez choisir le type de véhicule.');
      if (!String(form.tel ?? '').trim()) refuse(400, 'Veuillez renseigner le contact.');
      const code = String(form.codeParrain ?? '').trim();
      if (code && !sponsorOf(code)) refuse(400, 'Ce code parrain n’existe pas.');
      if (rides.current(driver.id)) refuse(409, 'Vous avez déjà une course en cours.');
      if (wallet.balance(driver) < wallet.minimum(driver)) refuse(402, 'Votre solde est insuffisant.');
      const to = placeOf(form.lieuArrive) ?? from;
      return rides.add({
        status: 'ENCOURS',
        type,
        driver: driver.id,
        vehicle: vehicles.drivenBy(driver)?.id,
        from,
        to,
        dialling: String(form.indicatifTel ?? ''),
        phone: String(form.tel),
        sponsored: code !== '',
        startedAt: core.now(),
        trace: [{ lat: from.lat, lng: from.lng, head: 0 }],
      });
    },
    /** The arrival is where the driver stands; the price follows the driven way. */
    finish: (of: Ride, lieuArrive: unknown): Ride => {
      if (of.passenger !== undefined) refuse(409, 'Cette course a un passager : terminez-la depuis son écran.');
      if (of.status === 'TERMINEE') return of;
      const to = placeOf(lieuArrive) ?? refuse(400, 'Votre position est inconnue.');
      const points = [...of.trace, { lat: to.lat, lng: to.lng, head: 0 }];
      const driven = points.reduce((sum, point, index) => sum + (index ? kmStraight(points[index - 1]!, point) : 0), 0);
      Object.assign(of, { to, trace: points, km: Math.max(Math.round(driven * 100) / 100, kmByRoad(of.from, to)) });
      return driving.finish(of);
    },
    /** A position report: it moves the driver, and draws the way of his street pickup. */
    moveDriver: (driver: Account, lat: number, lng: number, heading: number) => {
      driver.position = { lat, lng, heading, at: core.now() };
      const current = rides.current(driver.id);
      if (current && current.passenger === undefined && current.status === 'ENCOURS') {
        current.trace.push({ lat, lng, head: heading });
      }
    },
  };
}
