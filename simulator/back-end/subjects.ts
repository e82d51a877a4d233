// The subjects of the simulated platform, each in a folder of its own. To add one, write its row.
import { accounts, sessions, vehicles } from './accounts/subject';
import { around } from './around/subject';
import { files } from './files/subject';
import { conversation, messages } from './messages/subject';
import { opinions } from './opinions/subject';
import { rentals } from './rentals/subject';
import { rewards } from './rewards/subject';
import { driving, offers, pickups, rides } from './rides/subject';
import type { Routes } from './router';
import { school, shuttles } from './transport/subject';
import { trips } from './trips/subject';
import { wallet } from './wallet/subject';
import type { Cast } from './accounts/seed';
import type { Whom } from './whom';
import type { World } from './world';

export interface Subject {
  /** Makes what the others, the tests and the controls find as `world.<name>`. */
  world(world: World): object;
  /** The calls that it answers, for who is signed in and for everybody. */
  routes?: Routes;
  open?: Routes;
  /** What it starts with. */
  seed?(world: World, cast: Cast): void;
  /** What the control page and the journeys can ask of it, as `simulator.<name>`. */
  controls?(world: World, whom: Whom): object;
}

/** Each is made, and starts, after those above it. */
export const subjects = {
  files,
  messages,
  conversation,
  accounts,
  sessions,
  vehicles,
  wallet,
  rides,
  offers,
  driving,
  pickups,
  rewards,
  around,
  opinions,
  trips,
  rentals,
  school,
  shuttles,
};
