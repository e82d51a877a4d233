import { beforeEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { simulatePhone } from '../../phone/simulated';
import { answer, rentalState } from './rental';
import type { Answer } from './rental';

simulatePhone();
const fetch = vi.spyOn(globalThis, 'fetch');
const send = vi.spyOn(repository, 'answerCarSharingRequest').mockResolvedValue();
beforeEach(() => void fetch.mockReset());

const ids = { idReservation: 5, idClient: 2 };
const accept: Answer = { ...ids, action: 1 };

test.each<[string, Answer, found: unknown]>([
  ['attente', accept, false],
  ['ACCEPTEE', accept, 'this'],
  ['refusee', accept, 'other'],
  ['acceptee', { ...ids, action: 0 }, 'other'],
  ['acceptee', { ...accept, prix: 30000 }, 'this'],
  ['acceptee', { ...accept, prix: 35000 }, 'other'],
])('a booking that is "%s" after %j, whatever its vehicle looks like', async (etat, given, found) => {
  const reservations = [{ id: 5, etat, fraisReservation: 30000, nombreJours: 'deux' }];
  fetch.mockImplementation(async () => Response.json([{ vehicule: { id: 0.5 }, reservations }]));
  expect(await answer.find!(given, undefined)).toBe(found);
});

test('an answer asks nothing first, and a list that was read before it offers none any more', async () => {
  await answer.call({ ...accept, idReservation: 6 }, undefined);
  expect([fetch.mock.calls.length, send.mock.calls.length]).toEqual([0, 1]);
  expect(rentalState({ id: 6, etat: 'ATTENTE' })).toBe('acceptee');
});
