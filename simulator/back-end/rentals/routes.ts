// Vehicle rental, seen by the owner: his vehicles and offers, requests, bookings and invoices.
import { sentFile } from '../router';
import type { Routes } from '../router';
import { done, refuse } from '../core';

/**
 * The handlers read the call and leave the rules of renting to world.rentals, which refuses what
 * does not fit. Most changes answer with done alone, so the caller has to fetch the new state
 * separately.
 */
export const rentalRoutes: Routes = {
  'POST /auto_moto_second': async ({ world, user, body }) => {
    world.vehicles.add(user, await body());
    return done;
  },
  'PUT /auto_moto_second': async ({ world, user, body }) => {
    const form = await body();
    world.vehicles.update(world.vehicles.own(user, form.autoId), form);
    return done;
  },
  'POST /auto_moto_second/add_picture': async ({ world, user, form }) => {
    const parts = await form();
    const vehicle = world.vehicles.own(user, parts.get('autoId'));
    // Replaces the first picture and keeps the others in place. A vehicle without pictures ends up
    // with just this one.
    vehicle.pictures = [world.files.keep(await sentFile(parts, 'file'), 'image'), ...vehicle.pictures.slice(1)];
    return done;
  },
  'GET /auto_moto_second/get_picture/{id}': ({ world, user, value }) => {
    // Serves the first picture, the same one that add_picture replaces.
    const { bytes, type } = world.files.open(world.vehicles.own(user, value('id')).pictures[0]);
    return new Response(bytes, { headers: { 'Content-Type': type } });
  },
  'POST /auto_moto_second/louer-multi': async ({ world, user, body }) => {
    world.rentals.offer(user, await body());
    return done;
  },
  'POST /auto_moto_second/retrait': async ({ world, user, body }) => {
    world.rentals.withdraw(user, (await body()).autoId);
    return done;
  },
  'GET /location/zuri-demande': ({ world, user }) => world.rentals.requests(user),
  'POST /location/action': async ({ world, user, body }) => {
    const { idReservation, action } = await body();
    // Only the number 1 accepts; any other value, even the text "1", is a refusal.
    world.rentals.answer(user, idReservation, action === 1);
    return done;
  },
  'POST /location/action-hville': async ({ world, user, body }) => {
    const { idReservation, action, prix } = await body();
    // For requests out of town, where the owner names the price of a day along with the answer.
    // Without prix the price of the offer stands.
    world.rentals.answer(user, idReservation, action === 1, prix);
    return done;
  },
  'PUT /location/annuler': async ({ world, user, body }) => {
    const { idReservation, motifAnnulation } = await body();
    // Checked before the booking is touched, so a cancellation from here has a reason.
    if (!motifAnnulation) refuse(400, 'Veuillez renseigner le motif.');
    world.rentals.cancel(user, idReservation, String(motifAnnulation));
    return done;
  },
  'POST /location/find': async ({ world, body }) => {
    const { id, dateHeureDepart, dateHeureRetour } = await body();
    // An unreadable or missing date parses to NaN, which is falsy and leads to the 400 below.
    const [from, to] = [dateHeureDepart, dateHeureRetour].map(text => Date.parse(String(text)));
    return from && to ? world.rentals.vehicle(id, from, to) : refuse(400, 'Les dates sont illisibles.');
  },
  'GET /location/find-reservation-proprietaire-by-date': ({ world, user, value }) =>
    world.rentals.onDay(user, value('date')),
  'POST /get-facture-location': async ({ world, user, body }) => world.rentals.bill(user, (await body()).idReservation),
};
