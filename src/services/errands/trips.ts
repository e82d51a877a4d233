// What the driver asks of the platform about their carpool trips.
import { repository } from '../../data/repository';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import type { JsonObject } from '../../records/codec';
import { Travel } from '../../records/trip';
import { kind } from './kind';

const startOf = ({ dateHeureDepart }: JsonObject) => Stamp.parse(String(dateHeureDepart));

async function tellPassengers(trip: JsonObject): Promise<void> {
  const { typeTrajet, lieuDepart, lieuArrivee, periode, dateHeureDepart } = trip;
  const when = typeTrajet === 'REGULIER' ? { periode } : { dateHeureDepart };
  try {
    await repository.createAlertePassager({ lieuDepart, lieuArrivee, ...when });
  } catch (error) {
    console.warn(`Passengers who wait for such a trip were not told. ${String(error)}`);
  }
}

export const publication = kind({
  name: 'trips.publication',
  call: (trip: JsonObject) => repository.createTravel(trip),
  /** A driver has one trip at a time. Its day is asked for: the first one of a regular trip may be over. */
  async find(trip) {
    const start = startOf(trip)!;
    const { trajetConducteur: trips } = await repository.asWritten('getTrajetsCovoiturageByDate', {
      date: start.toDay(),
    });
    return trips.some((other: JsonObject) => other.statutTrajet !== 'ANNULE' && startOf(other)?.ms === start.ms);
  },
  taken: tellPassengers,
  thing: trip => t('Trajet vers {place}', { place: Travel.fromJson(trip).lieuArrivee?.nom ?? '' }),
});

export const change = kind({
  name: 'trips.change',
  to: ({ idTrajet }) => Number(idTrajet),
  call: (request: JsonObject) => repository.updateTravel(request),
  thing: () => t('Modification du trajet'),
  mayRepeat: true,
});

export const withdrawal = kind({
  name: 'trips.withdrawal',
  to: ({ idTrajet }) => idTrajet,
  call: (given: { idTrajet: number; motifAnnulation: string }) => repository.annulerTrajet(given),
  find: async ({ idTrajet: id }) => (await repository.getTrajetById({ id })).statutTrajet === 'ANNULE',
  thing: () => t('Annulation du trajet'),
});

/** The driver's answer to somebody who asks for seats: the first one counts. */
interface BookingAnswer {
  trip: number;
  idReservation: number;
  idClient: number;
  answer: 'ACCEPTE' | 'REFUSE';
}
export const bookingAnswer = kind({
  name: 'trips.bookingAnswer',
  to: ({ idReservation }) => idReservation,
  async call({ answer, idReservation, idClient }: BookingAnswer) {
    const booking = { idReservation, idClient };
    await (answer === 'ACCEPTE' ? repository.acceptReservation(booking) : repository.rejectReservation(booking));
    return answer;
  },
  async find({ trip: id, idReservation }) {
    const { passagers } = await repository.getTrajetById({ id });
    const { statut } = passagers.find(booking => booking.id === idReservation) ?? {};
    if (statut === 'REFUSE') return statut;
    // Whoever has a yes may have paid since.
    return (statut === 'ACCEPTE' || statut === 'ACTIF') && 'ACCEPTE';
  },
  thing: () => t('Réponse au passager'),
});

export const alertDeletion = kind({
  name: 'trips.alertDeletion',
  to: ({ id }) => id,
  call: (alert: { id: number }) => repository.deleteAlert(alert),
  find: async ({ id }) => !(await repository.asWritten('getAlerts')).some((alert: JsonObject) => alert.id === id),
  thing: () => t("Suppression de l'alerte"),
});
