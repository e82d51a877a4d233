// The driver's figures, his objectives, and prizes for his points.
import { done } from '../core';
import type { Routes } from '../router';

/**
 * Page and limit fall back to 1 and 20 when they are missing, zero or not a number, since Number
 * then gives 0 or NaN. The figure of /vtc-number-co comes from kilometres already rounded: 128 km
 * times 0.05 is 6.4, answered as 6.
 */
export const rewardRoutes: Routes = {
  'GET /statistics-day/courses': ({ world, user }) => world.rewards.dayFigures(user),
  'GET /statistics-month/courses': ({ world, user, value }) => world.rewards.monthFigures(user, Number(value('annee'))),
  'GET /bonus-day': ({ world, user, value }) => world.rewards.objectives(user, value('date')),
  'GET /total-bonus-week': ({ world, user }) => world.rewards.weekBonus(user),
  'GET /vtc-total-course': ({ world, user }) => world.rewards.finishedRides(user).length,
  'GET /vtc-total-distance': ({ world, user }) => world.rewards.kilometres(user),
  'GET /vtc-number-co': ({ world, user }) => Math.round(world.rewards.kilometres(user) * 0.05),
  'GET /vtc-tgain': ({ world, user }) => world.rewards.takings(world.rewards.finishedRides(user)),
  'GET /vtc-tpercu': ({ world, user }) => world.rewards.earned(world.rewards.finishedRides(user)),
  'GET /recompense-point/liste': ({ world, value }) =>
    world.rewards.prizes(Number(value('page')) || 1, Number(value('limit')) || 20),
  'GET /historique/point-echanges': ({ world, user, value }) =>
    world.rewards.exchanges(user, Number(value('page')) || 1, Number(value('limit')) || 20),
  'PUT /echanger-point-lot': async ({ world, user, body }) => {
    // The lotId goes on as it came: exchange compares it strictly with numeric ids, so the text
    // "3" finds no prize and ends in a 404.
    world.rewards.exchange(user, (await body()).lotId);
    return done;
  },
};
