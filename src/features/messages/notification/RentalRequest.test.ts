import { expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import { simulatePhone } from '../../../phone/simulated';
import { _RentalRequestState } from './RentalRequest.state';

simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const mark = vi.spyOn(FirebaseAPI, 'markAsUsed').mockResolvedValue();
vi.spyOn(repository, 'getListDemandeLocation').mockResolvedValue([]);
const send = vi.spyOn(repository, 'answerCarSharingRequestOut').mockResolvedValue();

let idReservation = 0;

function open(cout: unknown) {
  const data = { idReservation: ++idReservation, idClient: 2, cout };
  const message = { id: 'a', receiver: 1, date: new Date(), seen: false, data };
  vi.spyOn(FirebaseAPI, 'listenToMessagestate').mockReturnValue({
    listen(told) {
      told(message);
      return () => {};
    },
  });
  void nav.restart('NotificationItem', { message });
  const state = new _RentalRequestState(nav.top!, message);
  state.follow();
  return state;
}

test.each([
  [35000, '', 35000],
  ['35000', '35000', 35000],
  [35000, '40 000', 40000],
  [35000, '34999', undefined],
  [35000, 'beaucoup', undefined],
  [0, '', undefined],
  ['0', '0', 0],
  [0, '35.000', 35000],
  ['35000,0', '1 035.000,00', 1_035_000],
  // As a computer reckons a share of it.
  [51_749.99999999999, '', 51_750],
  ['51749.99999999999', '51750', 51_750],
  [51_749.33, '51749.33', 51_749],
  [0, '-1', undefined],
])('a vehicle for %j at the offer %j goes for %j', async (cost, offer, prix) => {
  send.mockClear();
  const state = open(cost);
  state.offer.type(offer);
  await state.acceptAtOffer();
  const sent = { idReservation, idClient: 2, action: 1, prix };
  expect(send.mock.calls).toEqual(prix === undefined ? [] : [[sent]]);
  const refusal = `Veuillez soumettre une offre supérieur à ${cost}.`;
  expect(messages.current?.text).toBe(prix === undefined ? refusal : 'Demande acceptée.');
  expect(state.isOpen).toBe(prix === undefined);
});

test('an answer that fails leaves the request open', async () => {
  mark.mockClear();
  send.mockRejectedValueOnce(new HttpFailure('POST /location/action-hville', 500));
  const state = open(35000);
  await state.acceptAtOffer();
  expect([state.isOpen, mark.mock.calls, messages.current?.text]).toEqual([true, [], 'Une erreur est survenue.']);
});
