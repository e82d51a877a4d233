// Two vehicles for rent, and what clients want of them.
import type { Cast } from '../accounts/seed';
import { DAY, HOUR, startOfDay } from '../core';
import type { World } from '../world';

export function seedRentals({ core, files, accounts, vehicles, rentals }: World, { koffi, gisele, passengers }: Cast) {
  const today = startOfDay(core.now());
  // Relies on the order in which the owner's vehicles were added: the first is skipped, the second
  // is the car, the third the motorcycle.
  const [, tucson, moto] = vehicles.of(gisele);
  const agency = accounts.add({
    role: 'agency',
    phone: '0165000001',
    identity: { firstname: 'Agence', lastname: 'Atlantique Location', email: 'agence@exemple.bj' },
    preferences: { userType: 'SOCIETE' },
    photos: { profil: { state: 'valide', code: files.drawn('car', 4) } },
  });
  const duster = vehicles.add(
    agency,
    {
      autoMotoName: 'Dacia',
      autoMotoModel: 'Duster',
      autoMotoCouleur: 'Blanche',
      autoMotoImmatriculation: 'BR 6150 RB',
      autoMotoMotorisation: 'Diesel',
      autoMotoAnneeMiseEnCirculation: '2021',
      nombreSieges: 5,
    },
    { verified: true, pictures: [files.drawn('car', 4)] },
  );
  // Out of town a day costs 1.4 times as much, so the car goes from 25,000 to 35,000.
  for (const [owner, vehicle, price] of [
    [gisele, tucson!, 25_000],
    [gisele, moto!, 4_000],
    [agency, duster, 30_000],
  ] as const) {
    rentals.offer(owner, {
      autoMoto: vehicle.id,
      boite: 'MANUELLE',
      prixPublieJournalier: price,
      prixPublieJournalierHorsVille: price * 1.4,
      compagnieAssurance: 'Assurances du Golfe',
      numeroAssurance: `AG-${vehicle.id}`,
    });
    // Must follow the offer, as publish refuses a vehicle without one. The requests below need the
    // offer as well.
    rentals.publish(vehicle.id);
  }
  // Starts at 8:00 and ends at 18:00, counted in days from today. A start of 4 with 2 days lasts
  // 58 hours and is therefore billed as 3 days.
  const rent = (vehicle: number, client: number, start: number, days: number, more = {}) =>
    rentals.request(vehicle, client, {
      from: today + start * DAY + 8 * HOUR,
      to: today + (start + days) * DAY + 18 * HOUR,
      quiet: true,
      ...more,
    });
  // Two rentals of the driver that are over, begun 12 and 30 days ago.
  for (const [vehicle, ago] of [
    [moto!, 12],
    [duster, 30],
  ] as const) {
    const over = rent(vehicle.id, koffi.id, -ago, 1, { isSettled: true });
    // Called directly instead of end(), which would move the return to the present moment.
    rentals.askForReview(over, { at: over.to, quiet: true, seen: true });
  }
  const client = (index: number) => passengers[index]!.id;
  // These two stay unanswered and are what the owner finds among the requests.
  rent(tucson!.id, client(4), 4, 2);
  rent(tucson!.id, client(5), 9, 3, {
    outOfTown: true,
    town: 'Parakou',
    message: 'C’est pour un mariage à Parakou.',
  });
  // Runs from this morning until tomorrow evening, accepted and paid, so the motorcycle cannot be
  // withdrawn meanwhile.
  rent(moto!.id, client(6), 0, 1, { isSettled: true });
}
