// What a driver sees around him on the map: where rides are asked for, colleagues, radar and traffic reports.
import type { Account } from '../accounts/world';
import { HOUR, refuse } from '../core';
import type { JsonObject } from '../core';
import { nearest, kmStraight } from '../places';
import type { World } from '../world';

/**
 * `at` is the time of the first report and `by` the account that made it; a confirmation by
 * somebody else changes neither.
 */
interface Report {
  id: number;
  lat: number;
  lng: number;
  at: number;
  by: number;
  confirmed: boolean;
}
/**
 * Since a confirmation does not renew `at`, a radar reported at 8:00 is gone from 11:00 on.
 */
const REPORT_LIFE = 3 * HOUR;
const ZONES = 150;

export function createAround({ core, accounts, vehicles, rides }: World) {
  // Outdated reports stay in this array; the functions below that read it go through `recent`.
  const radars: Report[] = [];
  const recent = () => radars.filter(report => core.now() - report.at < REPORT_LIFE);
  return {
    radars,
    /** The departures of the latest rides, whoever drove them. */
    demandZones: (): JsonObject[] =>
      [...rides.all.values()]
        .filter(ride => ride.passenger !== undefined)
        .toSorted((a, b) => b.createdAt - a.createdAt)
        .slice(0, ZONES)
        .map(({ id, from }) => ({ id, lieuDepart: from.nom, departLat: from.lat, departLng: from.lng })),
    // The keys after the spread replace the blanks of `userRecord`. A colleague who has not chosen
    // a vehicle is shown as a ZEM.
    colleagues: (driver: Account): JsonObject[] =>
      [...accounts.all.values()]
        .filter(other => other !== driver && other.role === 'driver' && other.online && other.position)
        .map(other => ({
          ...accounts.userRecord(other),
          position: rides.positionRecord(other),
          taxi_type: vehicles.drivenBy(other)?.type ?? 'ZEM',
        })),
    // Lists recent reports however far away they are. The distance is rounded to two decimals,
    // 1.2345 to 1.23, and null when the driver has no position.
    radarsAround: ({ position }: Account): JsonObject[] =>
      recent().map(({ id, lat, lng, by, confirmed }) => ({
        id,
        type: 'Radar',
        latitude: lat,
        longitude: lng,
        nom: nearest({ lat, lng }).nom,
        isConfirmed: confirmed,
        note: null,
        reportedBy: by,
        distance: position ? Math.round(kmStraight(position, { lat, lng }) * 100) / 100 : null,
      })),
    reportRadar: (driver: Account, at: { lat: number; lng: number }) => {
      // Reports less than 0.2 km apart count as the same radar. Its first reporter gets a 409 for
      // repeating it, another driver confirms it, and only an unknown spot adds a report.
      const known = recent().find(report => kmStraight(report, at) < 0.2);
      if (known?.by === driver.id) refuse(409, 'Vous avez déjà signalé ce radar.');
      if (known) known.confirmed = true;
      else radars.push({ id: core.nextId(), ...at, at: core.now(), by: driver.id, confirmed: false });
    },
  };
}
