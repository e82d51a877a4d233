import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { DemandeLocation } from '../records/rental';
import { answerRental, rentalState } from './answer-rental';

const list = vi.spyOn(repository, 'getListDemandeLocation');
const sendInTown = vi.spyOn(repository, 'answerCarSharingRequest');
const sendOut = vi.spyOn(repository, 'answerCarSharingRequestOut');
const lost = new HttpFailure('POST /location/action');

/** What the platform says of the booking, each time that it is asked. */
const states = (...told: (string | undefined)[]) => {
  for (const etat of told) {
    if (etat === undefined) list.mockRejectedValueOnce(lost);
    else
      list.mockResolvedValueOnce([
        DemandeLocation.fromJson({ reservations: [{ id: 5, etat, fraisReservation: 30000 }] }),
      ]);
  }
};
beforeEach(() => {
  for (const mock of [list, sendInTown, sendOut]) mock.mockReset();
  for (const mock of [sendInTown, sendOut]) mock.mockResolvedValue();
});

const ids = { idReservation: 5, idClient: 2 };
const accept = { ...ids, action: 1 } as const;
const refuse = { ...ids, action: 0 } as const;

test.each([
  ['none before', accept, 'attente', true, 1],
  ['the same before', accept, 'ACCEPTEE', true, 0],
  ['a refusal before', accept, 'refusee', false, 0],
  ['an accept before', refuse, 'acceptee', false, 0],
  ['the same price before', { ...accept, prix: 30000 }, 'acceptee', true, 0],
  ['another price before', { ...accept, prix: 35000 }, 'acceptee', false, 0],
])('with %s, %j is answered once', async (_, answer, etat, isTaken, count) => {
  states(etat);
  expect(await answerRental(answer)).toBe(isTaken);
  expect(sendInTown.mock.calls.length + sendOut.mock.calls.length).toBe(count);
});

test('an answer whose reply is lost counts when it has arrived, and can be given again when it has not', async () => {
  sendOut.mockRejectedValueOnce(lost);
  states('attente', 'acceptee');
  expect(await answerRental({ ...accept, prix: 30000 })).toBe(true);

  for (const after of ['attente', undefined]) {
    sendInTown.mockRejectedValueOnce(lost);
    states('attente', after);
    await expect(answerRental(refuse)).rejects.toBe(lost);
  }
  states('attente');
  expect(await answerRental(refuse)).toBe(true);
});

test('nothing is sent while the platform does not say where the request stands', async () => {
  states(undefined);
  await expect(answerRental(accept)).rejects.toBe(lost);
  expect(sendInTown).not.toHaveBeenCalled();
});

test('a booking that is being answered takes no second answer from another screen', async () => {
  let reply = () => {};
  sendInTown.mockReturnValueOnce(new Promise(done => (reply = done)));
  states('attente', 'acceptee');
  const waiting = { id: 5, etat: 'ATTENTE' };
  const both = [accept, refuse].map(answerRental);
  await vi.waitFor(() => expect(sendInTown).toHaveBeenCalled());
  reply();
  expect(await Promise.all(both)).toEqual([true, false]);
  expect(sendInTown).toHaveBeenCalledTimes(1);
  // A list that was asked for before the answer changes nothing.
  expect(rentalState(waiting)).toBe('acceptee');
});
