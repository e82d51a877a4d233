// The whole simulated platform: its state, and everything that can happen in it. Routes, control page and tests call this.
import { createAccounts } from './accounts';
import { createAround } from './around';
import { createCore } from './core';
import type { Services } from './core';
import { createFiles } from './files';
import { createNotices } from './notices';
import { createPickups } from './pickups';
import { createRewards } from './rewards';
import { createRides } from './rides';
import { seed } from './seed';
import { createVehicles } from './vehicles';
import { createWallets } from './wallets';

export type World = ReturnType<typeof createWorld>;

export function createWorld(services: Services) {
  const core = createCore(services);
  const files = createFiles(core);
  const notices = createNotices(core);
  const people = createAccounts(core, files);
  const garage = createVehicles(core, files, people);
  const wallets = createWallets(core);
  const rides = createRides(core, people, garage, wallets, notices);
  const pickups = createPickups(core, people, garage, wallets, rides);
  const rewards = createRewards(core, files, people, garage, wallets, rides, notices);
  const around = createAround(core, people, garage, rides);
  const world = { core, ...files, ...notices, ...people, ...garage, ...wallets, ...rides, ...pickups, ...rewards, ...around, tick: rides.tickRides };
  seed(world);
  return world;
}
