// A long working day: one driver, forty rides, and all kinds of trouble. In the end the platform's books and the app agree.
import type { Page } from '@playwright/test';
import { allowed, signIn } from '../../journeys/driver';
import { button, role } from '../../journeys/find';
import { expect, test } from '../../journeys/fixtures';
import { pass } from '../../journeys/time';
import { createRandom } from '../../simulator/back-end/core';
import { Memory } from './memory';
import { kinds } from './rides';
import type { KindName } from './rides';
import { restarts, troubles } from './troubles';
import { Work } from './work';
import type { Plan } from './work';

test.use(allowed);

const seed = Number(process.env.SEED ?? Date.now() % 100_000);
const random = createRandom(seed);
const waiting = Object.entries(kinds).flatMap(([name, { share }]) => Array<KindName>(share).fill(name as KindName));
const RIDES = waiting.length;
/** From this ride on the app is not started anew, so that its memory can be watched. */
const WATCHED = RIDES / 2;

/** Drawn before the ride begins, so that a seed always means the same. */
function draw(number: number): Plan {
  const names = Object.keys(troubles).filter(name => number < WATCHED || !restarts.includes(name));
  const [kind] = waiting.splice(random.between(0, waiting.length - 1), 1) as [KindName];
  return {
    kind,
    pauses: random.between(0, 2),
    ...(random.chance(0.3) && { asksForPause: random.between(4, 6) }),
    ...(kind === 'ride called off' && { callsOff: random.between(2, 5) }),
    troubles: Array.from({ length: 30 }, () => (random.chance(0.12) ? random.pick(names) : undefined)),
  };
}

/** How many rides of the day the app's own history shows. */
async function countHistory(page: Page) {
  await button(page, 'Historiques').tap();
  await button(page, 'Courses').tap();
  const cards = role(page, 'article');
  await cards.first().waitFor();
  return cards.count();
}

test(`${RIDES} rides`, async ({ page, simulator, phone }) => {
  console.log(`Seed ${seed}. The same day again: SEED=${seed} npm run soak`);
  const faults: string[] = [];
  page.on('pageerror', error => faults.push(`an error that nobody caught: ${error.message}`));
  await signIn(page);
  await simulator.accounts.set({ online: true });
  await simulator.wallet.set({ balance: 500_000 });
  for (const { id, status } of await simulator.rides.all())
    if (status === 'ACCEPTEE') await simulator.rides.cancel({ ride: id });
  // A whole day lies ahead.
  await pass(page, 18 * 3600);
  await page.goto('/');

  const memory = new Memory(page);
  const ended: number[] = [];
  for (let number = 1; number <= RIDES; number++) {
    const plan = draw(number);
    const start = Date.now();
    const work = new Work({ page, simulator, phone }, plan);
    const ride = await work.carryOut();
    if (ride) ended.push(ride.id);
    const end = ride ? `${ride.status} ${ride.paid} FCFA` : 'not taken';
    const seconds = Math.round((Date.now() - start) / 1000);
    console.log([`${number} ${plan.kind}: ${end}, ${seconds} s`, ...work.met].join('; '));
    for (const fault of work.faults) console.log(`   FAULT: ${fault}`);
    if (work.faults.length) console.log(`   ${work.trail.join(' → ')}`);
    faults.push(...work.faults.map(fault => `ride ${number}: ${fault}`));
    if (number >= WATCHED) await memory.read();
  }

  // The network may be away still.
  await page.waitForTimeout(5000);
  const shown = await countHistory(page);
  if (shown !== ended.length) faults.push(`${ended.length} rides in the books, and ${shown} in the app's history`);
  const joined = (await simulator.network.joined()).map(({ courseId }) => courseId);
  if (new Set(joined).size < joined.length) faults.push(`rides joined twice: ${joined.join(', ')}`);
  faults.push(...memory.compare());
  if (!faults.length) console.log('The books and the app agree.');
  expect(faults).toEqual([]);
});
