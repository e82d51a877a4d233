// Shared trips: prices and checks while one is written, publishing, bookings, changes and alerts.
import type { Routes } from '../router';
import { done, refuse } from '../core';

export const tripRoutes: Routes = {
  'GET /trajet-autos': ({ world, user }) => world.vehicles.of(user).map(vehicle => world.vehicles.record(vehicle)),
  'GET /user/find-trajet-wallet': ({ world, user }) => world.trips.surety(user, world.wallet.balance(user)),
  'POST /verification/pays': async ({ world, body }) => {
    const { latitude, longitude } = await body();
    world.trips.checkCountry(latitude, longitude);
    return done;
  },
  'POST /trajet-existe': async ({ world, user, body }) => ({ Done: world.trips.isSlotFree(user, await body()) }),
  'POST /prix': ({ world, value }) => world.trips.price(Number(value('moyensTransport')), Number(value('distance'))),
  'POST /trajets': async ({ world, user, body }) => {
    const { id } = world.trips.publish(user, await body());
    return { Done: true, id };
  },
  // Tells the passengers who wait for such a trip; nobody does here.
  'POST /alerte-passager': async ({ body }) => {
    const { lieuDepart, lieuArrivee } = await body();
    return lieuDepart && lieuArrivee ? done : refuse(400, 'Le départ et l’arrivée sont obligatoires.');
  },
  'GET /trajet': ({ world, value }) => world.trips.record(world.trips.get(value('id'))),
  'GET /trajets-by-date': ({ world, user, value }) => world.trips.onDay(user, value('date')),
  'GET /trajets/avenir': ({ world, user }) => world.trips.toCome(user),
  'POST /trajet/vues': ({ world, value }) => ({ vues: (world.trips.get(value('id')).views += 1) }),
  'POST /trajets/update': async ({ world, user, body }) => {
    world.trips.update(user, await body());
    return done;
  },
  'POST /trajets/annuler': async ({ world, user, body }) => {
    const { idTrajet, motifAnnulation } = await body();
    if (!motifAnnulation) refuse(400, 'Veuillez renseigner le motif.');
    world.trips.cancel(user, idTrajet, String(motifAnnulation));
    return done;
  },
  'POST /reservation/accepte': async ({ world, user, body }) => {
    world.trips.answerBooking(user, (await body()).idReservation, 'ACCEPTE');
    return done;
  },
  'POST /reservation/refuse': async ({ world, user, body }) => {
    world.trips.answerBooking(user, (await body()).idReservation, 'REFUSE');
    return done;
  },
  'POST /get-facture': async ({ world, body }) => {
    const { idTrajet, idClient } = await body();
    return world.trips.bill(idTrajet, idClient);
  },
  'GET /user/details': ({ world, value }) => {
    const of = world.accounts.get(value('id'));
    const booking = world.trips.all
      .get(Number(value('idTrajet')))
      ?.bookings.find(booking => booking.passenger === of.id);
    return world.accounts.publicProfile(of, world.rewards.finishedRides(of).length, booking?.seats);
  },
  'GET /alerte': ({ world, user }) => world.trips.alerts(user),
  'GET /delete-alerte': ({ world, user, value }) => {
    world.trips.removeAlert(user, Number(value('id')));
    return done;
  },
};
