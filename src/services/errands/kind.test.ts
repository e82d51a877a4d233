import { expect, test, vi } from 'vitest';
import { simulatePhone } from '../../phone/simulated';
import type { Kind } from './kind';
import { newVehicle } from './rental';
import { exchange } from './rewards';
import { alertDeletion, publication } from './trips';

simulatePhone();
const fetch = vi.spyOn(globalThis, 'fetch');
vi.spyOn(console, 'warn').mockReturnValue();

const trip = { dateHeureDepart: '2026-03-02T07:30:00.000' };
const trips = (more: object) => ({
  trajetConducteur: [{ dateHeureDepart: '2026-03-03T07:30:00.000' }, { ...trip, ...more }],
  trajetPassager: [],
});
const alerts = [{ id: 1 }, { id: 2, sieges: 'deux' }];
const vehicle = { autoMotoImmatriculation: 'BR 1234 RB' };
const vehicles = [{ id: 1 }, { id: 2, autoMotoImmatriculation: 'br1234rb', nombreSieges: 'cinq' }];
const exchanges = [{ lot: { id: 1 } }, { id: 9, lot: { id: 1, seuil_points: '300' } }];

test.each<[string, Kind, given: object, reply: unknown, found: unknown]>([
  ['a trip that holds an odd value is there', publication, trip, trips({ vues: 'deux' }), true],
  ['a trip that was called off is another one', publication, trip, trips({ statutTrajet: 'ANNULE' }), false],
  ['an alert that holds an odd value is not deleted', alertDeletion, { id: 2 }, alerts, false],
  ['a vehicle that holds an odd value is there', newVehicle, vehicle, vehicles, vehicles[1]],
  ['a prize that holds an odd value is there', exchange, { lotId: 1 }, exchanges, true],
])('whoever asks what became of a lost reply hears that %s', async (_, { find }, given, reply, found) => {
  fetch.mockImplementation(async () => Response.json(reply));
  expect(await find!(given, [undefined])).toEqual(found);
});
