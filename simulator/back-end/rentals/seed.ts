// Two vehicles for rent, and what clients want of them.
import type { Cast } from '../accounts/seed';
import { DAY, HOUR, startOfDay } from '../core';
import type { World } from '../world';

export function seedRentals({ core, vehicles, rentals }: World, { gisele, passengers }: Cast) {
  const today = startOfDay(core.now());
  const [, tucson, moto] = vehicles.of(gisele);
  for (const [vehicle, price] of [
    [tucson!, 25_000],
    [moto!, 4_000],
  ] as const) {
    rentals.offer(gisele, {
      autoMoto: vehicle.id,
      boite: 'MANUELLE',
      prixPublieJournalier: price,
      prixPublieJournalierHorsVille: price * 1.4,
      compagnieAssurance: 'Assurances du Golfe',
      numeroAssurance: `AG-${vehicle.id}`,
    });
    rentals.publish(vehicle.id);
  }
  const rent = (vehicle: number, client: number, start: number, days: number, more = {}) =>
    rentals.request(vehicle, passengers[client]!.id, {
      from: today + start * DAY + 8 * HOUR,
      to: today + (start + days) * DAY + 18 * HOUR,
      quiet: true,
      ...more,
    });
  rent(tucson!.id, 4, 4, 2);
  rent(tucson!.id, 5, 9, 3, {
    outOfTown: true,
    town: 'Parakou',
    message: 'C’est pour un mariage à Parakou.',
  });
  Object.assign(rent(moto!.id, 6, 0, 1), { state: 'acceptee', paid: true });
}
