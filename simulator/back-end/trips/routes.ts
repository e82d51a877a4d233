// Shared trips: prices and checks while one is written, publishing, bookings, changes and alerts.
import type { Routes } from '../router';
import { refuse } from '../core';

const done = { Done: true };

export const tripRoutes: Routes = {
  'GET /trajet-autos': ({ world, user }) => world.vehiclesOf(user).map(vehicle => world.vehicleRecord(vehicle)),
  'GET /user/find-trajet-wallet': ({ world, user }) => world.tripSurety(user, world.balance(user)),
  'POST /verification/pays': async ({ world, body }) => {
    const { latitude, longitude } = await body();
    world.checkCountry(latitude, longitude);
    return done;
  },
  'POST /trajet-existe': async ({ world, user, body }) => ({ Done: world.slotFree(user, await body()) }),
  'POST /prix': ({ world, value }) => world.tripPrice(Number(value('moyensTransport')), Number(value('distance'))),
  'POST /trajets': async ({ world, user, body }) => {
    const { id } = world.publishTrip(user, await body());
    return { Done: true, id };
  },
  // Tells the passengers who wait for such a trip; nobody does here.
  'POST /alerte-passager': async ({ body }) => {
    const { lieuDepart, lieuArrivee } = await body();
    return lieuDepart && lieuArrivee ? done : refuse(400, 'Le départ et l’arrivée sont obligatoires.');
  },
  'GET /trajet': ({ world, value }) => world.tripRecord(world.trip(value('id'))),
  'GET /trajets-by-date': ({ world, user, value }) => world.tripsOnDay(user, value('date')),
  'GET /trajets/avenir': ({ world, user }) => world.tripsToCome(user),
  'POST /trajet/vues': ({ world, value }) => ({ vues: (world.trip(value('id')).views += 1) }),
  'POST /trajets/update': async ({ world, user, body }) => {
    world.updateTrip(user, await body());
    return done;
  },
  'POST /trajets/annuler': async ({ world, user, body }) => {
    const { idTrajet, motifAnnulation } = await body();
    if (!motifAnnulation) refuse(400, 'Veuillez renseigner le motif.');
    world.cancelTrip(user, idTrajet, String(motifAnnulation));
    return done;
  },
  'POST /reservation/accepte': async ({ world, user, body }) => {
    world.answerBooking(user, (await body()).idReservation, 'ACCEPTE');
    return done;
  },
  'POST /reservation/refuse': async ({ world, user, body }) => {
    world.answerBooking(user, (await body()).idReservation, 'REFUSE');
    return done;
  },
  'POST /get-facture': async ({ world, body }) => {
    const { idTrajet, idClient } = await body();
    return world.tripBill(idTrajet, idClient);
  },
  'GET /user/details': ({ world, value }) => {
    const of = world.account(value('id'));
    const booking = world.trips.get(Number(value('idTrajet')))?.bookings.find(booking => booking.passenger === of.id);
    return world.publicProfile(of, world.finishedRides(of).length, booking?.seats);
  },
  'GET /alerte': ({ world, user }) => world.alertsOf(user),
  'GET /delete-alerte': ({ world, user, value }) => {
    world.removeAlert(user, Number(value('id')));
    return done;
  },
};
