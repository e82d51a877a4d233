// The whole simulated platform: its state, and everything that can happen in it. Routes, control page and tests call this.
import { createAccounts } from './accounts/world';
import { createAround } from './around/world';
import { createCore } from './core';
import type { Services } from './core';
import { createDriving } from './rides/driving';
import { createFiles } from './files/world';
import { createNotices } from './messages/world';
import { createOffers } from './rides/offers';
import { createOpinions } from './opinions/world';
import { createPickups } from './rides/pickups';
import { createRentals } from './rentals/world';
import { createRewards } from './rewards/world';
import { createRides } from './rides/world';
import { createSchool } from './transport/school';
import { seed } from './seed';
import { createSessions } from './accounts/sessions';
import { createShuttles } from './transport/shuttles';
import { createTrips } from './trips/world';
import { createVehicles } from './accounts/vehicles';
import { createWallets } from './wallet/world';

export type World = ReturnType<typeof createWorld>;

export function createWorld(services: Services) {
  const core = createCore(services);
  const files = createFiles(core);
  const notices = createNotices(core);
  const people = createAccounts(core, files);
  const sessions = createSessions(core, people);
  const garage = createVehicles(core, files, people);
  const wallets = createWallets(core);
  const rides = createRides(core, people, garage);
  const offers = createOffers(core, people, garage, notices, rides);
  const driving = createDriving(core, people, wallets, notices, rides, offers);
  const pickups = createPickups(core, people, garage, wallets, rides, driving);
  const rewards = createRewards(core, files, people, garage, wallets, rides, driving, notices);
  const around = createAround(core, people, garage, rides);
  const world = {
    core,
    ...files,
    ...notices,
    ...people,
    ...sessions,
    ...garage,
    ...wallets,
    ...rides,
    ...offers,
    ...driving,
    ...pickups,
    ...rewards,
    ...around,
    ...createTrips(core, people, garage),
    ...createRentals(core, files, people, garage, notices),
    ...createSchool(core, files, people, wallets),
    ...createShuttles(core, people, wallets, notices),
    ...createOpinions(core, files, people),
  };
  seed(world);
  return world;
}
