import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { nav } from '../../flow/navigator';
import { simulatePhone } from '../../phone/simulated';
import { orLookFirst } from './pay';

simulatePhone();
vi.spyOn(console, 'warn').mockImplementation(() => {});

const failure = (status?: number) => new HttpFailure('POST /wallet', status);

test.each([
  ['a refusal', true, failure(409)],
  ['a fault of the platform', true, failure(500)],
  ['a phone without a network', true, Object.assign(failure(), { wasOffline: true })],
  ['no answer', false, failure()],
  ['an answer lost behind the platform’s door', false, failure(504)],
  ['an answer that cannot be read', false, new TypeError('not JSON')],
])('after %s, that the driver may simply try again is %s', (_, isRefused, error) => {
  void nav.clearTo('Wallet');
  void nav.push('RetraitWallet');
  const refused = vi.fn();
  orLookFirst(nav.top!, refused)(error);
  expect([refused.mock.calls.length, nav.top!.name]).toEqual(isRefused ? [1, 'RetraitWallet'] : [0, 'Wallet']);
});
