// A published trip as the platform has it now.
import { repository } from '../../../data/repository';
import type { Travel } from '../../../records/trip';

export async function loadTrip(id: number): Promise<Travel> {
  const trip = await repository.getTrajetById({ id });
  if (trip.id !== id) throw new Error('An answer without its trip');
  return trip;
}
