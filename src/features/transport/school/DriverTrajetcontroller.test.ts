import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { hearPlatform } from '../../../lib/platform-time';
import { clock } from '../../../phone/clock';
import { simulatePhone } from '../../../phone/simulated';
import { DriverTravel } from '../../../records/school';
import { DriverTrajetcontroller, isDue } from './DriverTrajetcontroller';

const now = new Date(2026, 2, 11, 6, 0).getTime();

test.each([
  ['ATTENTE', '08:00', true],
  ['ATTENTE', '08:01', false],
  ['ATTENTE', '06:01:30', true],
  ['ATTENTE', '06:00', false],
  ['ATTENTE', '05:50', false],
  ['ATTENTE', 'matin', false],
  ['ENCOURS', '07:00', false],
])('whether a trip in %s that leaves at %s can be started at 6: %s', (statut, heure_depart, can) => {
  const trip = DriverTravel.fromJson({ statut, date_depart: '2026-03-11T00:00:00.000Z', heure_depart });
  expect(isDue(trip, now)).toBe(can);
});

test.each([
  ['the right hour in another zone', 'Europe/Paris', 7],
  ['a wrong hour', 'Africa/Porto-Novo', 13],
])('a phone that was set by hand to %s lets its driver start', (_, zone, shown) => {
  vi.stubEnv('TZ', zone);
  simulatePhone();
  const hour = new Date(2026, 6, 6, shown).getTime();
  vi.spyOn(clock, 'now').mockReturnValue(hour);
  hearPlatform('2026-07-06T06:00:00Z', hour);
  const trip = DriverTravel.fromJson({ statut: 'ATTENTE', date_depart: '2026-07-06', heure_depart: '07:30' });
  const page = new Page('DriverTrajetDetails', { trip });
  expect(new DriverTrajetcontroller(page).isDue).toBe(true);
  page.end(undefined);
  hearPlatform(new Date(hour).toISOString(), hour);
  vi.unstubAllEnvs();
});

test('on a slow line the parents of two children who wait side by side hear it, each once', async () => {
  const phone = simulatePhone();
  const trip = DriverTravel.fromJson({ id: 5, statut: 'ENCOURS', enfant_etapes: [{ id: 1 }, { id: 2 }] });
  vi.spyOn(repository, 'getOneTripInfo').mockResolvedValue(trip);
  const tell = vi.spyOn(repository, 'kidwaymarquerPointRendevous').mockReturnValue(new Promise(() => {}));
  const page = new Page('DriverTrajetDetails', { trip });
  const controller = new DriverTrajetcontroller(page);
  for (const child of [1, 2, 1]) {
    void controller.takeStep(controller.step(child)!, child);
    await phone.tick(0);
    // The driver hides the wait dialog.
    page.layers.at(-1)!.back();
  }
  expect(tell.mock.calls.map(([{ enfant_id }]) => enfant_id)).toEqual([1, 2]);
  page.end(undefined);
});

test('a trip that the office has called off under the tap has not begun', async () => {
  const phone = simulatePhone();
  const trip = (statut: string) => DriverTravel.fromJson({ id: 6, statut });
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(repository, 'getOneTripInfo').mockResolvedValue(trip('ANNULEE'));
  vi.spyOn(repository, 'kidwayStartTrip').mockRejectedValue(new HttpFailure('PUT /kidway/start/trip'));
  const page = new Page('DriverTrajetDetails', { trip: trip('ATTENTE') });
  void new DriverTrajetcontroller(page).startTripDriverTravel();
  page.end(undefined);
  await phone.tick(0);
  expect(messages.current?.text).toBe("Départ du trajet scolaire : ce n'est pas fait. Veuillez recommencer.");
});

test('no child changes its place under the finger, in whatever order the platform names them', async () => {
  const phone = simulatePhone();
  const trip = (...ids: number[]) => {
    const rows = ids.map(id => ({ id }));
    return DriverTravel.fromJson({ id: 5, statut: 'ENCOURS', enfant_etapes: rows, reservation: rows });
  };
  vi.spyOn(repository, 'getOneTripInfo').mockResolvedValue(trip(4, 3, 1));
  const page = new Page('DriverTrajetDetails', { trip: trip(1, 2, 3) });
  const controller = new DriverTrajetcontroller(page);
  const shown = () => [controller.children, controller.bookings].map(rows => rows.map(({ id }) => id));
  expect(shown()).toEqual([
    [1, 2, 3],
    [1, 2, 3],
  ]);
  await phone.tick(5000);
  expect(shown()).toEqual([
    [1, 3, 4],
    [1, 3, 4],
  ]);
  page.end(undefined);
});
