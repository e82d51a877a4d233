// How the platform stands at the start: people, a year of rides, and something in every other service.
import { seedPeople } from './accounts/seed';
import { seedRides } from './rides/seed';
import { seedServices } from './seed-services';
import type { World } from './world';

export { PASSWORD } from './accounts/seed';

/** Who can sign in, all with the same password; the first is the driver whom the start page names. */
export const DEMO_ACCOUNTS = [
  { phone: '0161000001', about: 'Koffi, conducteur de moto, compte validé' },
  { phone: '0161000002', about: 'Afi, nouvelle inscrite, rien de rempli' },
  { phone: '0161000003', about: 'Rodrigue, photo de pièce d’identité rejetée' },
  { phone: '0161000004', about: 'Gisèle, propriétaire de véhicules à louer' },
  { phone: '0161000005', about: 'Sènan, conducteur de voiture VIP, abonné' },
] as const;

export function seed(world: World) {
  const cast = seedPeople(world);
  seedRides(world, cast.koffi, cast.passengers);
  seedServices(world, cast);
}
