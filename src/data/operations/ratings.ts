// The back-end calls around ratings and support tickets.
import { Avis } from '../../records/statistics';
import { FeedBack } from '../../records/ticket';
import { done, form, get, json, known, many, post, put, within } from '../operation';
import type { Result } from '../operation';

interface Rating {
  avis: string;
  rating: number;
}

/** Whether the driver has given this rating already: only an empty object says no. */
const given: Result<boolean> = { read: body => JSON.stringify(body) !== '{}' };

export const ratings = {
  // Ratings of trips and rentals
  checkAvis: get('/avis?trajet={trajet}&idReceiver={idReceiver}', given),
  checkAvisParticulier: get('/avis/check-location?idReceiver={idReceiver}&location={location}', given),
  checkAvisAgence: get('/location/avis/check-location?idReceiver={idReceiver}&location={location}', given),
  postAvis: post('/avis', json<Rating & { idTrajet: number; idReceiver: number }>(), done),
  postAvisLocationParticulier: post(
    '/avis/particulier',
    json<Rating & { idReceiver: number; location: number }>(),
    done,
  ),
  postAvisLocation: post('/location/avis', json<Rating & { idVehicule: number | null }>(), done),
  getAvisEmis: get('/avis/emis?id={id}', many(Avis)),
  getAvisRecu: get('/avis/recu?id={id}', many(Avis)),

  // Support tickets
  sendFeedback: post('/assistance/add-ticket', form, done),
  getFeedback: get('/assistance/all-ticket?userId={userId}', many(FeedBack)),
  getFeedbackDetails: get('/assistance/one-ticket?ticketId={ticketId}', known(FeedBack)),
  followFeedback: within(8000, get('/assistance/one-ticket?ticketId={ticketId}', known(FeedBack))),
  // The back end wants both ampersands.
  sendResponseFeedback: put('/assistance/owner-reply?idTicket={idTicket}&&response={response}', done),
  reOpenFeedback: put('/assistance/reopen-ones?ticketId={ticketId}', done),
};
