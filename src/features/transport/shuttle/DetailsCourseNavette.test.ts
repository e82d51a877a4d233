import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { AeroportTravel } from '../../../records/shuttle';
import { _DetailsCourseNavetteState } from './DetailsCourseNavette.state';

vi.mock('../../../data/maps', () => ({ getWay: async () => [] }));

test('the way leads where the customer goes by now, and not where they went when the page opened', async () => {
  const phone = simulatePhone();
  const rideTo = (lat: number) =>
    AeroportTravel.fromJson({
      id: 4,
      statut: 'ATTRIBUEE',
      lieuDepart: { lat: 6.35, lng: 2.38 },
      lieuArrive: { lat, lng: 2.4 },
    });
  vi.spyOn(repository, 'detailsCourseAeroport').mockResolvedValue(rideTo(6.44));
  const page = new Page('DetailsCourseNavette', { travelRequest: rideTo(6.37) });
  const state = new _DetailsCourseNavetteState(page);
  phone.moveTo({ latitude: 6.36, longitude: 2.39 });
  await phone.tick(1000);
  state.openItineraire();
  expect(phone.links.at(-1)).toContain('/6.36,2.39/6.35,2.38/6.44,2.4?');
  page.end(undefined);
});
