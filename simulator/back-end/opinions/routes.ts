// Reviews after trips and rentals, and the tickets of the support team.
import type { Call, Handler, Routes } from '../router';
import { done, refuse } from '../core';
import type { Review } from './world';

/** Writes a review; the body's other keys tell what it is about. */
const write =
  (keys: Partial<Record<'receiver' | 'trip' | 'rental', string>>): Handler =>
  async ({ world, user, body }) => {
    const given = await body();
    // Turns pairs such as trip: 'idTrajet' into fields of the review, so a body with idTrajet "12"
    // gives trip 12. The conversion matters because stored ids are numbers and are compared
    // strictly.
    const about = Object.entries(keys).map(([name, key]) => [name, Number(given[key])]);
    const text = String(given.avis ?? '');
    // The sender is taken from the signed-in account, whatever the body says. A missing rating
    // becomes NaN here, which review() turns down with a 400.
    world.opinions.review({ sender: user.id, text, stars: Number(given.rating), ...Object.fromEntries(about) });
    return done;
  };
/** The driver's own review of somebody, or an empty object. */
const check =
  (fits: (review: Review, call: Call) => boolean): Handler =>
  call => {
    // The whole call is kept because the matchers read their query values from it.
    const { world, user } = call;
    const found = world.opinions.reviews.find(review => review.sender === user.id && fits(review, call));
    return found ? world.opinions.reviewRecord(found) : {};
  };

/**
 * Shared by the two check routes below, which differ in their path alone.
 */
const ofRental = ({ rental }: Review, { value }: Call) => rental === Number(value('location'));

export const opinionRoutes: Routes = {
  'POST /avis': write({ receiver: 'idReceiver', trip: 'idTrajet' }),
  'POST /avis/particulier': write({ receiver: 'idReceiver', rental: 'location' }),
  // The review of an agency names the vehicle at most: it is about its author's last rental that has none yet.
  'POST /location/avis': async ({ world, user, body }) => {
    const { avis, rating, idVehicule } = await body();
    // Both can be taken off the object, as review is a closure that needs no this.
    const { reviews, review } = world.opinions;
    // An explicit null for the vehicle lets every rental of this client count.
    const rented = world.rentals.all.filter(
      of => of.client === user.id && (idVehicule === null || of.vehicle === idVehicule),
    );
    const isJudged = (id: number) => reviews.some(({ sender, rental }) => sender === user.id && rental === id);
    // Rentals are stored in the order they were requested, so the search from the end finds the
    // newest unjudged one: with rentals 7 and 9, and 9 judged, it picks 7. If all are judged the
    // last one is taken, and review() refuses it with a 409 when the earlier review named no
    // receiver either.
    const { id } = rented.findLast(({ id }) => !isJudged(id)) ?? rented.at(-1) ?? refuse(404, 'Location introuvable.');
    review({ sender: user.id, text: String(avis ?? ''), stars: Number(rating), rental: id });
    return done;
  },
  'GET /avis': check(
    ({ trip, receiver }, { value }) => trip === Number(value('trajet')) && receiver === Number(value('idReceiver')),
  ),
  'GET /avis/check-location': check(ofRental),
  'GET /location/avis/check-location': check(ofRental),
  'GET /avis/emis': ({ world, value }) => world.opinions.reviewRecords(review => review.sender === Number(value('id'))),
  'GET /avis/recu': ({ world, value }) =>
    world.opinions.reviewRecords(review => review.receiver === Number(value('id'))),

  'POST /assistance/add-ticket': async ({ world, user, form }) => {
    const parts = await form();
    const text = parts.get('description');
    const image = parts.get('image');
    // The part may be absent or a file. Past this check the text is known to be a string.
    if (typeof text !== 'string') refuse(400, 'Veuillez décrire votre problème.');
    // The picture is optional. Without a file the bytes stay undefined, nothing is stored, and the
    // ticket opens without a picture.
    const bytes = image instanceof File ? new Uint8Array(await image.arrayBuffer()) : undefined;
    world.opinions.openTicket(user, text, bytes && world.files.keep(bytes, 'image'));
    return done;
  },
  'GET /assistance/all-ticket': ({ world, user }) =>
    world.opinions.tickets.filter(ticket => ticket.owner === user.id).map(world.opinions.ticketRecord),
  'GET /assistance/one-ticket': ({ world, user, value }) =>
    world.opinions.ticketRecord(world.opinions.ownTicket(user, value('ticketId'))),
  'PUT /assistance/owner-reply': ({ world, user, value }) =>
    world.opinions.ticketRecord(world.opinions.replyToTicket(user, value('idTicket'), value('response'))),
  'PUT /assistance/reopen-ones': ({ world, user, value }) =>
    world.opinions.ticketRecord(world.opinions.reopenTicket(user, value('ticketId'))),
};
