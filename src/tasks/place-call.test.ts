import { beforeEach, expect, test, vi } from 'vitest';
import { permissions } from '../phone/permissions';
import { simulatePhone } from '../phone/simulated';
import { VoiceCallService } from '../services/calls/VoiceCallService';
import { nav } from '../flow/navigator';
import { placeCall } from './place-call';

const start = vi.spyOn(VoiceCallService, 'startCall');
beforeEach(() => {
  simulatePhone();
  start.mockReset().mockReturnValue(new Promise(() => {}));
  void nav.restart('Wallet');
});

test('nobody is rung for a driver whom a ride has led away while the phone asked for the microphone', async () => {
  let allow!: () => void;
  vi.spyOn(permissions, 'ask').mockReturnValueOnce(new Promise(done => (allow = () => done('granted'))));
  const placing = placeCall(nav.top!, { id: 2 });
  void nav.clearTo('LandingPage');
  allow();
  await placing;
  expect(start).not.toHaveBeenCalled();
});

test('a call that does not ring yet is given up with its page, and one that rings goes on without it', async () => {
  vi.spyOn(permissions, 'ask').mockResolvedValue('granted');
  const placing = placeCall(nav.top!, { id: 2 });
  await vi.waitFor(() => expect(start).toHaveBeenCalled());
  void nav.restart('Wallet');
  await placing;
  start.mockResolvedValue();
  await placeCall(nav.top!, { id: 2 });
  void nav.clearTo('LandingPage');
  expect(start.mock.calls.map(([, signal]) => signal.aborted)).toEqual([true, false]);
});
