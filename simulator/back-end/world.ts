// The whole simulated platform: its state, and everything that can happen in it. Routes, controls and tests call this.
import { seedPeople } from './accounts/seed';
import { createCore } from './core';
import type { Core, Services } from './core';
import { subjects } from './subjects';
import type { Subject } from './subjects';

type Subjects = typeof subjects;
export type World = { core: Core } & { [name in keyof Subjects]: ReturnType<Subjects[name]['world']> };

export function createWorld(services: Services): World {
  const all: [string, Subject][] = Object.entries(subjects);
  const world = { core: createCore(services) } as World;
  for (const [name, subject] of all) Object.assign(world, { [name]: subject.world(world) });
  const cast = seedPeople(world);
  for (const [, subject] of all) subject.seed?.(world, cast);
  return world;
}
