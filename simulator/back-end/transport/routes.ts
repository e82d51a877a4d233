// School transport with its steps for each child, and the airport shuttle.
import { done } from '../core';
import type { Call, Handler, Routes } from '../router';

/** A step of one child; the key of the child differs from step to step. */
const childStep =
  (key: 'enfant_id' | 'enfantId', act: (call: Call, trip: unknown, child: unknown) => void): Handler =>
  async call => {
    const step = await call.body();
    act(call, step.trip_id, step[key]);
    return done;
  };

export const schoolRoutes: Routes = {
  'GET /kidway/child-by-id': ({ world, user, value }) => world.school.child(user, Number(value('id'))),
  'GET /kidway/dayly-trip': ({ world, user, value }) =>
    world.school.onDay(user, value('date')).map(world.school.record),
  'GET /kidway/one-trip': ({ world, user, value }) => world.school.record(world.school.get(user, value('tripId'))),
  'GET /kidway/prochain-voyage': ({ world, user }) => {
    const next = world.school.next(user);
    return next ? world.school.record(next) : {};
  },
  'PUT /kidway/demande-activation': ({ user }) => {
    if (user.kidway === 'NONE') user.kidway = 'ATTENTE';
    return done;
  },
  'PUT /kidway/start/trip': async ({ world, user, body }) => {
    world.school.start(user, (await body()).id);
    return done;
  },
  'PUT /kidway/marquer-point-de-rendevous': childStep('enfant_id', ({ world, user }, ...of) =>
    world.school.meetChild(user, ...of),
  ),
  'PUT /kidway/marquer-enfant-a-bord': childStep('enfant_id', ({ world, user }, ...of) =>
    world.school.boardChild(user, ...of),
  ),
  'PUT /kidway/marquer-enfant-a-destination': childStep('enfantId', ({ world, user }, ...of) =>
    world.school.deliverChild(user, ...of),
  ),
};

export const shuttleRoutes: Routes = {
  'GET /taximanuel/c/course-by-date': ({ world, user, value }) =>
    world.shuttles.onDay(user, value('date')).map(world.shuttles.record),
  'GET /taximanuel/conducteur/ma-prochaine-course': ({ world, user }) => {
    const next = world.shuttles.next(user);
    return next ? world.shuttles.record(next) : {};
  },
  'GET /taximanuel/detail-course': ({ world, user, value }) =>
    world.shuttles.record(world.shuttles.get(user, value('id'))),
  'PUT /taximanuel/conducteur/demarrer': async ({ world, user, body }) =>
    world.shuttles.record(world.shuttles.start(user, (await body()).courseId)),
  'PUT /taximanuel/conducteur/terminer': async ({ world, user, body }) =>
    world.shuttles.record(world.shuttles.end(user, (await body()).courseId)),
};
