// Ride offers, rides, street pickups, the driver's online state and position, his figures, objectives and prizes.
import type { Call, Handler, Routes } from '../router';
import { refuse } from '../core';
import { FREE_CANCELLATIONS } from './ride';
import type { Ride } from './ride';

const done = { Done: true };
const RADIUS = { minimum: 1, maximum: 30 };

/** An action on the ride that the body names, which must be the driver's own. */
const action =
  (act: (call: Call, ride: Ride, accepted: boolean) => unknown): Handler =>
  async call => {
    const { courseId, accepted } = await call.body();
    return act(call, call.world.drivenRide(call.user, courseId), accepted === true) ?? done;
  };
const end = action(({ world }, ride) => world.rideRecord(world.finishRide(ride)));
const start = action(({ world }, ride) => world.startRide(ride));
const pause = action(({ world }, ride) => world.pause(ride));
const endPause = action(({ world }, ride) => world.endPause(ride));

/** Keeps the PDF invoice that the app made. */
const invoice =
  (id: string): Handler =>
  async ({ world, user, form }) => {
    const parts = await form();
    const ride = world.drivenRide(user, parts.get(id));
    const file = parts.get('file');
    if (file instanceof File)
      ride.invoices.push(world.keepFile(new Uint8Array(await file.arrayBuffer()), 'application'));
    return done;
  };

export const rideRoutes: Routes = {
  'GET /conducteur/course-encours': ({ world, user }) => {
    const ride = world.currentRide(user.id);
    return ride && world.rideRecord(ride);
  },
  'GET /one-course': ({ world, user, value }) => {
    const ride = world.ride(value('courseId'));
    const asked = ride.offers.some(offer => offer.driver === user.id);
    if (ride.driver !== user.id && !asked) refuse(404, 'Cette course n’existe pas.');
    return world.rideRecord(ride);
  },
  'GET /status-demande-course': ({ world, user, value }) => ({ pending: world.offerOpen(user.id, value('course')) }),
  'GET /status/conducteurproche': ({ world, user, value }) => {
    const answer = world.ride(value('courseId')).offers.findLast(offer => offer.driver === user.id)?.answer;
    return answer
      ? { statut: { open: 'ATTENTE', accepted: 'ACCEPTEE', declined: 'REFUSEE', missed: 'EXPIREE' }[answer] }
      : {};
  },
  'PUT /action-course': async ({ world, user, body }) => {
    const { courseId, accepted } = await body();
    world.answerOffer(user, courseId, accepted === true);
    return done;
  },
  'PUT /debut-attente': action(({ world }, ride) => world.arrive(ride)),
  'PUT /demarrer-course': start,
  'POST /taxi-horraire/demarrer-course': start,
  'PUT /terminer-course': end,
  'POST /taxi-horraire/terminer-course': end,
  'PUT /driver/marquer-pause': pause,
  'POST /action-on-pause-request': action(({ world }, ride, accepted) => world.answerPause(ride, accepted)),
  'POST /end-pause': endPause,
  'PUT /driver/annuler-course': async ({ world, user, body }) => {
    const { courseId, motifAnnulation } = await body();
    if (!motifAnnulation) refuse(400, 'Veuillez renseigner le motif.');
    world.cancelByDriver(world.drivenRide(user, courseId), String(motifAnnulation));
    return done;
  },
  'GET /get-if-penalite': ({ world, user }) => {
    const used = world.cancellationsToday(user);
    return {
      penalite_appliquee: used > FREE_CANCELLATIONS,
      annulations_restantes: Math.max(0, FREE_CANCELLATIONS - used),
    };
  },
  'GET /zuri/courses-incomming': ({ world, user }) => world.plannedRides(user).map(world.rideRecord),
  'PUT /aller-course-planifier': action(({ world }, ride) => world.setOff(ride)),
  'GET /historique-course/c/by-date': ({ world, user, value }) =>
    world.ridesOnDay(user, value('date')).map(world.rideRecord),
  'GET /facturation-course': ({ world, user, value }) => {
    const ride = world.drivenRide(user, value('courseId'));
    return ride.status === 'TERMINEE' ? world.billRecord(ride) : refuse(404, 'Cette course n’a pas encore de facture.');
  },
  'POST /send-bill': invoice('idR'),
  'POST /send-bill-course': invoice('idCourse'),

  'POST /initiate-course/without-demande': async ({ world, user, body }) =>
    world.rideRecord(world.startPickup(user, await body())),
  'POST /pick/pause-initiate': pause,
  'POST /pick/end-pause': endPause,
  'PUT /finish-course/without-demande': async ({ world, user, body }) => {
    const { courseId, lieuArrive } = await body();
    return world.rideRecord(world.finishPickup(world.drivenRide(user, courseId), lieuArrive));
  },

  'GET /check-if-online': ({ user }) => ({ online: user.online, rayon: user.radius, kidway: user.kidway }),
  'PUT /change-online-status': async ({ user, body }) => {
    const { online } = await body();
    if (typeof online !== 'boolean') refuse(400, 'La requête est illisible.');
    if (online && !user.eligible) refuse(409, 'Votre compte n’est pas encore activé.');
    user.online = online;
    return { online };
  },
  'GET /bornes-distances-vtc': () => RADIUS,
  'PUT /zuri/update-rayon': async ({ user, body }) => {
    const rayon = Number((await body()).rayon);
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
    const { latitude, longitude, headingAccuracy } = ((await body()).lieu ?? {}) as Record<string, unknown>;
    if (typeof latitude !== 'number' || typeof longitude !== 'number') refuse(400, 'La position est illisible.');
    world.moveDriver(user, latitude, longitude, Number(headingAccuracy) || 0);
    return done;
  },
  'PUT /marquer-internet-access': ({ world, user }) => {
    user.reachedAt = world.core.now();
    return done;
  },
  'GET /zones-courses': ({ world }) => world.demandZones(),
  'GET /zentaxi-collegues': ({ world, user }) => world.colleaguesOf(user),
  'GET /find_arround': ({ world, user }) => world.radarsAround(user),
  'POST /report-radar': async ({ world, user, body }) => {
    const { latitude, longitude } = await body();
    if (typeof latitude !== 'number' || typeof longitude !== 'number') refuse(400, 'La position est illisible.');
    world.reportRadar(user, { lat: latitude, lng: longitude });
    return done;
  },

  'GET /statistics-day/courses': ({ world, user }) => world.dayFigures(user),
  'GET /statistics-month/courses': ({ world, user, value }) => world.monthFigures(user, Number(value('annee'))),
  'GET /bonus-day': ({ world, user }) => world.objectives(user),
  'GET /total-bonus-week': ({ world, user }) => world.weekBonus(user),
  'GET /vtc-total-course': ({ world, user }) => world.finishedRides(user).length,
  'GET /vtc-total-distance': ({ world, user }) => world.kilometres(user),
  'GET /vtc-number-co': ({ world, user }) => Math.round(world.kilometres(user) * 0.05),
  'GET /vtc-tgain': ({ world, user }) => world.takings(world.finishedRides(user)),
  'GET /vtc-tpercu': ({ world, user }) => world.earned(world.finishedRides(user)),
  'GET /recompense-point/liste': ({ world, value }) =>
    world.prizes(Number(value('page')) || 1, Number(value('limit')) || 20),
  'GET /historique/point-echanges': ({ world, user, value }) =>
    world.exchangesOf(user, Number(value('page')) || 1, Number(value('limit')) || 20),
  'PUT /echanger-point-lot': async ({ world, user, body }) => {
    world.exchangePoints(user, (await body()).lotId);
    return done;
  },
};
