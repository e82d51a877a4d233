// Vehicle rental, seen by the owner: his vehicles and offers, requests, bookings and invoices.
import type { Routes } from '../router';
import { refuse } from '../core';

const done = { Done: true };

export const rentalRoutes: Routes = {
  'POST /auto_moto_second': async ({ world, user, body }) => {
    world.addVehicle(user, await body());
    return done;
  },
  'PUT /auto_moto_second': async ({ world, user, body }) => {
    const form = await body();
    world.updateVehicle(world.ownVehicle(user, form.autoId), form);
    return done;
  },
  'POST /auto_moto_second/add_picture': async ({ world, user, form }) => {
    const parts = await form();
    const vehicle = world.ownVehicle(user, parts.get('autoId'));
    const file = parts.get('file');
    if (!(file instanceof File)) refuse(400, 'Aucun fichier n’a été reçu.');
    vehicle.pictures = [
      world.keepFile(new Uint8Array(await file.arrayBuffer()), 'image'),
      ...vehicle.pictures.slice(1),
    ];
    return done;
  },
  'GET /auto_moto_second/get_picture/{id}': ({ world, user, value }) => {
    const { bytes, type } = world.openFile(world.ownVehicle(user, value('id')).pictures[0]);
    return new Response(bytes, { headers: { 'Content-Type': type } });
  },
  'POST /auto_moto_second/louer-multi': async ({ world, user, body }) => {
    world.offerVehicle(user, await body());
    return done;
  },
  'POST /auto_moto_second/retrait': async ({ world, user, body }) => {
    world.withdrawOffer(user, (await body()).autoId);
    return done;
  },
  'GET /location/zuri-demande': ({ world, user }) => world.rentalRequests(user),
  'POST /location/action': async ({ world, user, body }) => {
    const { idReservation, action } = await body();
    world.answerRental(user, idReservation, action === 1);
    return done;
  },
  'POST /location/action-hville': async ({ world, user, body }) => {
    const { idReservation, action, prix } = await body();
    world.answerRental(user, idReservation, action === 1, prix);
    return done;
  },
  'PUT /location/annuler': async ({ world, user, body }) => {
    const { idReservation, motifAnnulation } = await body();
    if (!motifAnnulation) refuse(400, 'Veuillez renseigner le motif.');
    world.cancelRental(user, idReservation, String(motifAnnulation));
    return done;
  },
  'POST /location/find': async ({ world, body }) => {
    const { id, dateHeureDepart, dateHeureRetour } = await body();
    const [from, to] = [dateHeureDepart, dateHeureRetour].map(text => Date.parse(String(text)));
    return from && to ? world.rentedVehicle(id, from, to) : refuse(400, 'Les dates sont illisibles.');
  },
  'GET /location/find-reservation-proprietaire-by-date': ({ world, user, value }) =>
    world.rentalsOnDay(user, value('date')),
  'POST /get-facture-location': async ({ world, user, body }) => world.rentalBill(user, (await body()).idReservation),
};
