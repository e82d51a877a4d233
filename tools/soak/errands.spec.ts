// Everything else that a driver does in a day, in any order, while the line, the phone and other people come between.
import type { Page } from '@playwright/test';
import { allowed, signIn } from '../../journeys/driver';
import { expect, test } from '../../journeys/fixtures';
import type { Simulator } from '../../journeys/fixtures';
import { createRandom } from '../../simulator/back-end/core';
import { errands } from './errands';
import { Memory } from './memory';
import { Run, happenings } from './run';
import { restarts } from './troubles';

test.use(allowed);

const seed = Number(process.env.SEED ?? Date.now() % 100_000);
const random = createRandom(seed);
/** Of all errands; four are more than two hundred taps. */
const ROUNDS = Number(process.env.ROUNDS ?? 4);
/** From the second round on the app is not started anew; once it has loaded all of its subjects, its memory is watched. */
const isWatched = (round: number) => round > Math.max(2, ROUNDS / 2);
const draw = (round: number) => () => {
  const names = happenings.filter(name => round === 1 || !restarts.includes(name));
  return random.chance(0.15) ? random.pick(names) : undefined;
};

const shuffled = (names: string[]) =>
  names
    .map(name => [random.between(0, 1e6), name] as const)
    .toSorted(([a], [b]) => a - b)
    .map(([, name]) => name);

/**
 * The demo driver's vehicle can be rented from now on, and nobody waits for a seat yet: the next one's button takes the place of
 * the one that was tapped.
 */
async function prepare(page: Page, simulator: Simulator) {
  const driver = { indicatifTel: '+229', username: '0161000001', password: 'demo1234' };
  const { tokenSalt } = await (await page.request.post('/api/auth/login/zentaxi', { data: driver })).json();
  const headers = { Authorization: `Bearer ${tokenSalt}` };
  const [vehicle] = await (await page.request.get('/api/auto_moto/list/vtc', { headers })).json();
  const data = { autoMoto: vehicle.id, prixPublieJournalier: 5000, boite: 'AUTO' };
  await page.request.post('/api/auto_moto_second/louer-multi', { headers, data });
  const bookings = (await simulator.trips.coming()).flatMap(trip => trip.bookings);
  for (const { id } of bookings.filter(({ state }) => state === 'PASSIF'))
    await page.request.post('/api/reservation/refuse', { headers, data: { idReservation: id } });
}

test('errands of a long day', async ({ page, simulator, phone }) => {
  console.log(`Seed ${seed}. The same errands again: SEED=${seed} npm run soak errands`);
  const faults: string[] = [];
  page.on('pageerror', error => faults.push(`an error that nobody caught: ${error.message}`));
  await signIn(page);
  await prepare(page, simulator);
  await simulator.rentals.publish();
  await simulator.shuttles.cancel();
  await simulator.accounts.set({ online: true });
  await simulator.wallet.set({ balance: 50_000 });
  await page.goto('/');

  const memory = new Memory(page);
  for (let round = 1; round <= ROUNDS; round++) {
    for (const name of shuffled(Object.keys(errands))) {
      const run = new Run({ page, simulator, phone }, errands[name]!(`Mot ${round}`, round), draw(round));
      const start = Date.now();
      await run.carryOut();
      console.log([`${round} ${name}: ${Math.round((Date.now() - start) / 1000)} s`, ...run.met].join('; '));
      for (const fault of run.faults) console.log(`   FAULT: ${fault}\n   ${run.trail.join(' → ')}`);
      faults.push(...run.faults.map(fault => `${round} ${name}: ${fault}`));
      if (isWatched(round)) await memory.read();
    }
  }
  if (isWatched(ROUNDS)) faults.push(...memory.compare());
  expect(faults).toEqual([]);
});
