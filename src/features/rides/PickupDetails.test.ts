import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { DemandeCourse } from '../../records/ride';
import { endedRides } from '../../services/ended-rides';
import { _PickupDetailsState } from './PickupDetails.state';

simulatePhone();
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
