// Ride offers, rides, street pickups, and the driver's online state and position.
import { sentFile } from '../router';
import type { Call, Handler, Routes } from '../router';
import { done, refuse } from '../core';
import { FREE_CANCELLATIONS } from './ride';
import type { Ride } from './ride';

/**
 * Both ends are allowed. The app reads the same bounds through a route, so its choice and the
 * check on saving agree.
 */
const RADIUS = { minimum: 1, maximum: 30 };

/** An action on the ride that the body names, which must be the driver's own. */
const action =
  (act: (call: Call, ride: Ride, accepted: boolean) => unknown): Handler =>
  async call => {
    // Only a literal true accepts; a missing value or the text "true" counts as no. An act that
    // returns nothing is answered with the plain confirmation.
    const { courseId, accepted } = await call.body();
    return act(call, call.world.rides.own(call.user, courseId), accepted === true) ?? done;
  };
/**
 * Finishing answers with the full ride record, so the app has the final price at once. These
 * handlers are shared by several paths, for hourly rides and street pickups too.
 */
const end = action(({ world }, ride) => world.rides.record(world.driving.finish(ride)));
const start = action(({ world }, ride) => world.driving.start(ride));
const pause = action(({ world }, ride) => world.driving.pause(ride));
const endPause = action(({ world }, ride) => world.driving.endPause(ride));

/** Keeps the PDF invoice that the app made. */
const invoice =
  (id: string): Handler =>
  async ({ world, user, form }) => {
    // The two routes differ in the form field that holds the ride's id, hence the parameter. The
    // ride is looked up before the file is kept, so a refusal there stores nothing.
    const parts = await form();
    const ride = world.rides.own(user, parts.get(id));
    ride.invoices.push(world.files.keep(await sentFile(parts, 'file'), 'application'));
    return done;
  };

export const rideRoutes: Routes = {
  'GET /conducteur/course-encours': ({ world, user }) => {
    // Without a current ride the reply has no body, which is how the app learns that there is
    // none.
    const ride = world.rides.current(user.id);
    return ride && world.rides.record(ride);
  },
  'GET /one-course': ({ world, user, value }) => {
    const ride = world.rides.get(value('courseId'));
    // A driver who was asked may still read the ride after somebody else has taken it; for other
    // drivers it is reported as not existing.
    const asked = ride.offers.some(offer => offer.driver === user.id);
    if (ride.driver !== user.id && !asked) refuse(404, 'Cette course n’existe pas.');
    return world.rides.record(ride);
  },
  'GET /status-demande-course': ({ world, user, value }) => ({
    pending: world.offers.isOpen(user.id, value('course')),
  }),
  'GET /status/conducteurproche': ({ world, user, value }) => {
    // This is the state of the driver's own latest offer, not of the ride: after he declines it
    // reads REFUSEE while the ride may still be ATTENTE. A driver who was never asked gets an
    // empty object.
    const answer = world.rides.get(value('courseId')).offers.findLast(offer => offer.driver === user.id)?.answer;
    return answer
      ? { statut: { open: 'ATTENTE', accepted: 'ACCEPTEE', declined: 'REFUSEE', missed: 'EXPIREE' }[answer] }
      : {};
  },
  'PUT /action-course': async ({ world, user, body }) => {
    // The shared action helper does not fit here, because it demands the driver's own ride and an
    // offered ride has no driver yet.
    const { courseId, accepted } = await body();
    world.offers.answer(user, courseId, accepted === true);
    return done;
  },
  'PUT /debut-attente': action(({ world }, ride) => world.driving.arrive(ride)),
  'PUT /demarrer-course': start,
  'POST /taxi-horraire/demarrer-course': start,
  'PUT /terminer-course': end,
  'POST /taxi-horraire/terminer-course': end,
  'PUT /driver/marquer-pause': pause,
  'POST /action-on-pause-request': action(({ world }, ride, accepted) => world.driving.answerPause(ride, accepted)),
  'POST /end-pause': endPause,
  'PUT /driver/annuler-course': async ({ world, user, body }) => {
    const { courseId, motifAnnulation } = await body();
    // The reason is demanded before the ride is touched, so a call without one cancels nothing.
    if (!motifAnnulation) refuse(400, 'Veuillez renseigner le motif.');
    world.driving.cancelByDriver(world.rides.own(user, courseId));
    return done;
  },
  'GET /get-if-penalite': ({ world, user }) => {
    const used = world.rides.cancellationsToday(user);
    // After three cancellations none remain but no penalty applies; the fourth turns the flag on,
    // and the remaining count stops at zero instead of going to -1.
    return {
      penalite_appliquee: used > FREE_CANCELLATIONS,
      annulations_restantes: Math.max(0, FREE_CANCELLATIONS - used),
    };
  },
  'GET /zuri/courses-incomming': ({ world, user }) => world.rides.planned(user).map(world.rides.record),
  'PUT /aller-course-planifier': action(({ world }, ride) => world.offers.setOff(ride)),
  'GET /historique-course/c/by-date': ({ world, user, value }) =>
    world.rides.onDay(user, value('date')).map(world.rides.record),
  'GET /facturation-course': ({ world, user, value }) => {
    const ride = world.rides.own(user, value('courseId'));
    // An unfinished ride has no bill, even for its own driver.
    return ride.status === 'TERMINEE'
      ? world.rides.billRecord(ride)
      : refuse(404, 'Cette course n’a pas encore de facture.');
  },
  'POST /send-bill': invoice('idR'),
  'POST /send-bill-course': invoice('idCourse'),

  'POST /initiate-course/without-demande': async ({ world, user, body }) =>
    world.rides.record(world.pickups.start(user, await body())),
  'POST /pick/pause-initiate': pause,
  'POST /pick/end-pause': endPause,
  'PUT /finish-course/without-demande': async ({ world, user, body }) => {
    const { courseId, lieuArrive } = await body();
    // Street pickups end through their own finish, which sets the destination and the driven
    // distance before the ride is closed; it refuses rides that have a passenger.
    return world.rides.record(world.pickups.finish(world.rides.own(user, courseId), lieuArrive));
  },

  'GET /check-if-online': ({ user }) => ({ online: user.online, rayon: user.radius, kidway: user.kidway }),
  'PUT /change-online-status': async ({ user, body }) => {
    const { online } = await body();
    if (typeof online !== 'boolean') refuse(400, 'La requête est illisible.');
    // Eligibility matters for going online only, so an account that loses it can still go offline.
    if (online && !user.eligible) refuse(409, 'Votre compte n’est pas encore activé.');
    user.online = online;
    return { online };
  },
  'GET /bornes-distances-vtc': () => RADIUS,
  'PUT /zuri/update-rayon': async ({ user, body }) => {
    const rayon = Number((await body()).rayon);
    // A missing or unreadable value becomes NaN and fails the integer test; null becomes 0 and
    // falls below the minimum.
    if (!Number.isInteger(rayon) || rayon < RADIUS.minimum || rayon > RADIUS.maximum) {
      refuse(400, `Le rayon doit être compris entre ${RADIUS.minimum} et ${RADIUS.maximum} km.`);
    }
    user.radius = rayon;
    return {};
  },
  'GET /eligible-vtc': ({ user }) => ({
    Done: user.eligible,
    ...(user.eligibleFrom && !user.eligible && { date: new Date(user.eligibleFrom).toISOString() }),
  }),
  'GET /have-abonnement-valide': ({ user }) => ({ abonnement_actif: user.subscribed }),
  'POST /update-position/without-token': async ({ world, user, body }) => {
    // A body without a position falls back to an empty object and ends in the 400 below instead of
    // an exception.
    const { latitude, longitude, headingAccuracy } = ((await body()).lieu ?? {}) as Record<string, unknown>;
    if (typeof latitude !== 'number' || typeof longitude !== 'number') refuse(400, 'La position est illisible.');
    // A direction that is missing or not a number is stored as 0, so the position is still
    // accepted.
    world.pickups.moveDriver(user, latitude, longitude, Number(headingAccuracy) || 0);
    return done;
  },
  'PUT /marquer-internet-access': () => done,
};
