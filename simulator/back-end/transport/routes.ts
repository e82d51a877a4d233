// School transport with its steps for each child, and the airport shuttle.
import type { Call, Handler, Routes } from '../router';
import { refuse } from '../core';

const done = { Done: true };

/** A step of one child; the key of the child differs from step to step. */
const childStep =
  (key: 'enfant_id' | 'enfantId', act: (call: Call, trip: unknown, child: unknown) => void): Handler =>
  async call => {
    const step = await call.body();
    act(call, step.trip_id, step[key]);
    return done;
  };

export const transportRoutes: Routes = {
  'GET /kidway/child-by-id': ({ world, value }) =>
    world.childRecord(world.children.get(Number(value('id'))) ?? refuse(404, 'Cet enfant n’existe pas.')),
  'GET /kidway/dayly-trip': ({ world, user, value }) =>
    world.schoolTripsOnDay(user, value('date')).map(world.schoolTripRecord),
  'GET /kidway/one-trip': ({ world, user, value }) => world.schoolTripRecord(world.schoolTrip(user, value('tripId'))),
  'GET /kidway/prochain-voyage': ({ world, user }) => {
    const next = world.nextSchoolTrip(user);
    return next ? world.schoolTripRecord(next) : {};
  },
  'PUT /kidway/demande-activation': ({ user }) => {
    if (user.kidway === 'NONE') user.kidway = 'ATTENTE';
    return done;
  },
  'PUT /kidway/start/trip': async ({ world, user, body }) => {
    world.startSchoolTrip(user, (await body()).id);
    return done;
  },
  'PUT /kidway/marquer-point-de-rendevous': childStep('enfant_id', ({ world, user }, ...of) =>
    world.meetChild(user, ...of),
  ),
  'PUT /kidway/marquer-enfant-a-bord': childStep('enfant_id', ({ world, user }, ...of) =>
    world.boardChild(user, ...of),
  ),
  'PUT /kidway/marquer-enfant-a-destination': childStep('enfantId', ({ world, user }, ...of) =>
    world.deliverChild(user, ...of),
  ),

  'GET /taximanuel/c/course-by-date': ({ world, user, value }) =>
    world.shuttlesOnDay(user, value('date')).map(world.shuttleRecord),
  'GET /taximanuel/conducteur/ma-prochaine-course': ({ world, user }) => {
    const next = world.nextShuttle(user);
    return next ? world.shuttleRecord(next) : {};
  },
  'GET /taximanuel/detail-course': ({ world, user, value }) => world.shuttleRecord(world.shuttle(user, value('id'))),
  'PUT /taximanuel/conducteur/demarrer': async ({ world, user, body }) =>
    world.shuttleRecord(world.startShuttle(user, (await body()).courseId)),
  'PUT /taximanuel/conducteur/terminer': async ({ world, user, body }) =>
    world.shuttleRecord(world.endShuttle(user, (await body()).courseId)),
};
