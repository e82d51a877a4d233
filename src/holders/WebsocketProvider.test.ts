// Tests that the connection holder speaks only for a signed-in driver, and forgets the one who has left.
import { expect, test, vi } from 'vitest';
import { repository } from '../data/repository';
import * as socket from '../data/socket';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { AnnulationPenalite } from '../records/ride';
import { session } from '../services/session';
import { WebsocketProvider } from './WebsocketProvider';

vi.mock('../data/socket', () => ({ initSocket: () => 'the socket', joinCourse: vi.fn() }));

const penalty = AnnulationPenalite.fromJson({ penalite_appliquee: false, annulations_restantes: 2 });

simulatePhone();

test('a ride is joined by a signed-in driver only, with 0 for a missing id', () => {
  const holder = new WebsocketProvider();
  holder.joinCourse(undefined, 12);
  holder.joinCourse(User.fromJson({}), 12);
  holder.joinCourse(User.fromJson({ id: 7 }), 13);
  expect(vi.mocked(socket.joinCourse).mock.calls).toEqual([
    ['the socket', 0, 12],
    ['the socket', 7, 13],
  ]);
});

test('the penalty outlives a failed reading, but not the sign-out, however late an answer comes', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const holder = new WebsocketProvider();
  const ask = vi.spyOn(repository, 'getAnnulationPenalite').mockResolvedValueOnce(penalty);
  holder.setAnnulationPenalite();
  await vi.waitFor(() => expect(holder.annulationPenalite).toBe(penalty));

  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  ask.mockRejectedValueOnce(new Error('GET /get-if-penalite: no reply'));
  holder.setAnnulationPenalite();
  await vi.waitFor(() => expect(warn).toHaveBeenCalled());
  expect(holder.annulationPenalite).toBe(penalty);

  const late = Promise.resolve(penalty);
  ask.mockReturnValueOnce(late);
  holder.setAnnulationPenalite();
  await session.end();
  await late;
  await new Promise(resolve => setTimeout(resolve));
  expect(holder.annulationPenalite).toBeUndefined();
});
