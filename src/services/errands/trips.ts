// What the driver asks of the platform about their carpool trips.
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import { Travel } from '../../records/trip';
import type { JsonObject } from '../../records/codec';
import { kind } from './kind';

export const publication = kind({
  name: 'trips.publication',
  call: (trip: JsonObject) => repository.createTravel(trip),
  /** A driver has one trip at a time. */
  async find(trip) {
    const { dateHeureDepart } = Travel.fromJson(trip);
    const { trajetConducteur: coming } = await repository.fetchTrajetsAvenir();
    return coming.some(other => other.dateHeureDepart?.ms === dateHeureDepart?.ms);
  },
  thing: trip => t('Trajet vers {place}', { place: Travel.fromJson(trip).lieuArrivee?.nom ?? '' }),
});
