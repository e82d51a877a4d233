import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { goHome } from '../../../flow/home';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { Travel } from '../../../records/trip';
import { Wizard } from '../questions/Wizard';
import { _EditTravelState } from './EditTravel.state';

const phone = simulatePhone();
const tripWith = (...passagers: object[]) =>
  Travel.fromJson({ id: 5, dateHeureDepart: '2077-03-01T08:00:00', passagers });

test('changes that arrive late leave alone what the driver has answered about a new trip since', async () => {
  vi.spyOn(repository, 'getTrajetById').mockResolvedValue(tripWith());
  let take = () => {};
  vi.spyOn(repository, 'updateTravel').mockReturnValue(new Promise(done => (take = done)));
  void nav.restart('EditTravel', { id: 5, conducteur: 7 });
  const state = new _EditTravelState(nav.top as Page<'EditTravel'>);
  await phone.tick(0);
  void state.update();
  await phone.tick(0);
  goHome();
  const { trip } = new Wizard(nav.top!);
  trip.answer({ typeTrajet: 'REGULIER' });
  take();
  await phone.tick(0);
  expect(trip.travel.typeTrajet).toBe('REGULIER');
});

test.each([
  ['on which somebody has got a seat', { passagers: [{ id: 50, statut: 'ACTIF' }] }, /^Un passager a réservé/],
  ['that was called off', { statutTrajet: 'ANNULE' }, /^Trajet annulé/],
])('a trip %s meanwhile stays as it is', async (_, news, told) => {
  vi.spyOn(repository, 'getTrajetById')
    .mockReset()
    .mockResolvedValueOnce(tripWith())
    .mockResolvedValue(Travel.fromJson({ ...Travel.toJson(tripWith()), ...news }));
  const update = vi.spyOn(repository, 'updateTravel').mockReset();
  void nav.restart('TrajetDetails', { count: 0 });
  void nav.push('EditTravel', { id: 5, conducteur: 7 });
  const state = new _EditTravelState(nav.top as Page<'EditTravel'>);
  await phone.tick(0);
  await state.update();
  expect([nav.top!.name, update.mock.calls.length]).toEqual(['TrajetDetails', 0]);
  expect(messages.current?.text).toMatch(told);
});

test('places that stand keep their id, also one that was only typed; those chosen anew go without one', async () => {
  const place = (nom: string, id?: number, latitude = 6.4) => ({ id, nom, latitude, longitude: latitude && 2.4 });
  const published = Travel.fromJson({
    id: 5,
    dateHeureDepart: '2077-03-01T08:00:00',
    lieuDepart: place('Cotonou', 30),
    pointDeRencontre: place('Devant la gare', 31, 0),
    lieuArrivee: place('Ouidah', 32),
    pointDeDescentePrevu: place('Au marché', 33, 0),
  });
  vi.spyOn(repository, 'getTrajetById').mockReset().mockResolvedValue(published);
  const update = vi.spyOn(repository, 'updateTravel').mockReset().mockResolvedValue(undefined);
  void nav.restart('EditTravel', { id: 5, conducteur: 7 });
  const state = new _EditTravelState(nav.top as Page<'EditTravel'>);
  await phone.tick(0);
  const { trip } = state.wizard!;
  trip.chooseArrival(place('Parakou', undefined, 9.3));
  trip.dropOff.text.type('Au marché');
  trip.answer({ lieuDeRencontreDepart: trip.meeting.chosen, lieuDeRencontreArrivee: trip.dropOff.chosen });
  await state.update();
  const { lieuDepart, pointDeRencontre, lieuArrivee, pointDeDescentePrevu } = update.mock.lastCall![0];
  const places = [lieuDepart, pointDeRencontre, lieuArrivee, pointDeDescentePrevu];
  expect(places.map((place: any) => place.id)).toEqual([30, 31, null, null]);
});
