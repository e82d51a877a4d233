import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { OwnerReservation } from '../../records/rental';
import { UserDetailsObject } from '../../records/statistics';
import { _HistoriquesLocationState } from './HistoriquesLocation.state';

simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

const dates = { dateDepart: '2026-03-11T08:00:00Z', dateRetour: '2026-03-12T08:00:00Z' };
const rented = (vehicule: object) => OwnerReservation.fromJson({ ...dates, vehicule });

test('each owner is asked about once, and again after a failure; an agency brings its rating along', async () => {
  const day = [
    { agence: 0, user: 3 },
    { agence: 0, user: 3 },
    { agence: { rating: 4.5 }, user: 9 },
  ].map(rented);
  vi.spyOn(repository, 'getUserLocationProprietaireByDate').mockResolvedValue(day);
  const ask = vi.spyOn(repository, 'getPersonDetails').mockRejectedValueOnce(new Error());
  ask.mockResolvedValue(UserDetailsObject.fromJson({ rating: 5 }));
  const state = new _HistoriquesLocationState(new Page('HistoriquesLocation', {}));
  const ratings = () => day.map(({ vehicule }) => state.ratingOf(vehicule));
  await vi.waitFor(() => expect(state.history.reading.answer).toHaveLength(3));
  expect(ratings()).toEqual([0, 0, 4.5]);
  for (let tries = 0; tries < 2; tries++) await state.history.load();
  await vi.waitFor(() => expect(ratings()).toEqual([5, 5, 4.5]));
  expect(ask.mock.calls).toEqual([[{ id: 3 }], [{ id: 3 }]]);
});
