import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { OfferData } from '../../records/offer';
import { DemandeCourse } from '../../records/ride';
import { endedRides } from '../../services/ended-rides';
import { _PickupDetailsState } from './PickupDetails.state';

const phone = simulatePhone();
const bill = vi.spyOn(endedRides, 'bill').mockResolvedValue();

test.each([
  // Its price is still to come, and an invoice on its way would hold up the one that counts.
  ['ENCOURS', 0],
  ['PAUSE', 0],
  ['TERMINEE', 1],
  ['ANNULEE', 1],
])('a pickup found in the history as %s has %s invoices', (statut, count) => {
  const travelRequest = DemandeCourse.fromJson({ id: 7, statut });
  vi.spyOn(repository, 'getDemandeCourse').mockResolvedValue(travelRequest);
  bill.mockClear();
  const state = new _PickupDetailsState(new Page('PickupDetails', { travelRequest, fromHistory: true }));
  expect([state.travelRequest.id, bill.mock.calls.length]).toEqual([7, count]);
});

test('a price that lies under a ride offer has not been seen', async () => {
  const travelRequest = DemandeCourse.fromJson({ id: 7, statut: 'TERMINEE' });
  await endedRides.remember(7);
  const isSeen = async () => (await repository.getEndedRides()).every(({ isShown }) => isShown);
  void nav.restart('PickupDetails', { travelRequest, fromHistory: false, polylines: [] });
  const page = nav.top as Page<'PickupDetails'>;
  void nav.push('ShowCourseAppLaunch', OfferData.fromJson({ docId: 'A', courseId: 8, courseInfo: {} }));
  const state = new _PickupDetailsState(page);
  await phone.tick(0);
  expect([state.travelRequest.id, await isSeen()]).toEqual([7, false]);
  nav.close(nav.top!);
  await phone.tick(0);
  expect(await isSeen()).toBe(true);
});
