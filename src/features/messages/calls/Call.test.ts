import { beforeEach, expect, test, vi } from 'vitest';
import { calls } from '../../../data/documents/calls';
import type { VoiceCall } from '../../../data/documents/queries';
import { nav } from '../../../flow/navigator';
import { clock } from '../../../phone/clock';
import { permissions } from '../../../phone/permissions';
import { simulatePhone } from '../../../phone/simulated';
import { voice } from '../../../phone/voice';
import { VoiceCallService } from '../../../services/calls/VoiceCallService';
import { Call } from './Call';

const phone = simulatePhone();
vi.spyOn(calls, 'accept').mockResolvedValue();
const end = vi.spyOn(calls, 'end');
VoiceCallService.start({ showIncoming: () => {}, showOutgoing: () => {} });

const call = (channelId: string): VoiceCall => ({
  callerId: '2',
  callerName: 'Afi',
  callName: 'Koffi',
  receiverId: '1',
  channelId,
  token: 'token',
  timestamp: '',
});

/** What the document of each call says to its screen. */
const tell = new Map<string, (fields: Partial<VoiceCall>) => void>();
beforeEach(() => {
  void nav.restart('HomePage', { start: 'INSIDE' });
  end.mockReset().mockResolvedValue();
  phone.setOnline(true);
  vi.spyOn(calls, 'follow').mockImplementation(channel => ({
    listen(told) {
      tell.set(channel, fields =>
        told({ ...call(channel), id: channel, isActive: true, isAccepted: false, ...fields }),
      );
      return () => void tell.delete(channel);
    },
  }));
});

function open(channel: string, isIncoming = false) {
  void nav.push(isIncoming ? 'VoiceCallScreen' : 'VoiceCallerScreen', { call: call(channel) });
  const page = nav.pages.findLast(({ name }) => name.startsWith('VoiceCall'))!;
  const shown = new Call(page, call(channel), isIncoming);
  const stop = shown.start();
  page.signal.addEventListener('abort', stop);
  return { page, shown };
}
const ended = () => end.mock.calls.map(([channel]) => channel);

test('nobody answers: it ends after a minute, and an ended call takes no later one with it', async () => {
  const first = open('a');
  tell.get('a')!({});
  await phone.tick(30_000);
  first.shown.hangUp();
  const second = open('b');
  tell.get('b')!({});
  await phone.tick(59_000);
  expect([ended(), second.page.open]).toEqual([['a'], true]);
  await phone.tick(1000);
  expect([ended(), second.page.open, phone.sounds]).toEqual([['a', 'b'], false, []]);
});

test('a phone does not ring all night for a caller whose own app has gone', async () => {
  const { page } = open('a', true);
  tell.get('a')!({});
  // On a bad line they begin to wait later than this phone rings.
  await phone.tick(90_000);
  expect([page.open, phone.sounds]).toEqual([true, [{ name: 'call' }]]);
  await phone.tick(30_000);
  expect([ended(), page.open, phone.sounds]).toEqual([['a'], false, []]);
});

test('an answered call lasts five minutes at the most', async () => {
  const { page, shown } = open('a');
  tell.get('a')!({});
  expect(phone.sounds).toEqual([{ name: 'ringback' }]);
  await phone.tick(20_000);
  tell.get('a')!({ isAccepted: true });
  expect([shown.remaining, phone.sounds]).toEqual([300, []]);
  await phone.tick(299_000);
  expect([shown.remaining, page.open]).toEqual([1, true]);
  await phone.tick(1000);
  expect([ended(), page.open]).toEqual([['a'], false]);
});

test('a clock that is put right while they talk does not cut them off', async () => {
  const { page, shown } = open('a');
  tell.get('a')!({ isAccepted: true });
  await phone.tick(10_000);
  const { now } = clock;
  const right = vi.spyOn(clock, 'now').mockImplementation(() => now() + 3_600_000);
  await phone.tick(10_000);
  expect([page.open, shown.remaining]).toEqual([true, 280]);
  right.mockRestore();
});

test('a call that another phone of the driver has answered goes on there', () => {
  const { page } = open('a', true);
  expect(phone.sounds).toEqual([{ name: 'call' }]);
  tell.get('a')!({ isAccepted: true });
  expect([page.open, phone.sounds, ended()]).toEqual([false, [], []]);
});

test('a call goes on on the phone that has answered it first, also when this one is on its way into the channel', async () => {
  const { page, shown } = open('a', true);
  vi.spyOn(voice, 'join').mockImplementationOnce(channel => {
    phone.channel = channel;
    return new Promise(() => {});
  });
  void shown.answer();
  await phone.tick(0);
  expect(phone.channel).toBe('a');
  tell.get('a')!({ isAccepted: true });
  expect([page.open, phone.channel, ended()]).toEqual([false, undefined, []]);
});

test('an answer that does not get through can be tried again, and taking another call ends the first', async () => {
  const { shown } = open('a', true);
  phone.setOnline(false);
  vi.spyOn(console, 'error').mockReturnValue();
  await shown.answer();
  expect([shown.isRunning, phone.channel]).toEqual([false, undefined]);
  phone.setOnline(true);
  await shown.answer();
  expect([shown.isRunning, phone.channel]).toEqual([true, 'a']);
  const second = open('b', true);
  await second.shown.answer();
  expect([phone.channel, ended()]).toEqual(['b', ['a']]);
  // What the first one still hears of itself leaves the second alone.
  tell.get('a')!({ isActive: false });
  expect([phone.channel, shown.isRunning && second.page.open]).toEqual(['b', true]);
});

test('a caller who gives up while the phone asks for the microphone leaves nobody alone in the channel', async () => {
  const { shown } = open('a', true);
  let allow = () => {};
  vi.spyOn(permissions, 'ask').mockReturnValueOnce(new Promise(done => (allow = () => done('granted'))));
  void shown.answer();
  tell.get('a')!({ isActive: false });
  allow();
  await phone.tick(0);
  expect([shown.isRunning, phone.channel]).toEqual([false, undefined]);
});

test('whoever rings while the driver places a call is in front', () => {
  const incoming = open('a', true);
  open('b');
  expect(nav.top).toBe(incoming.page);
});

test('a page that goes away ends by a request that outlives it what the database does not know to be over', async () => {
  const send = vi.spyOn(calls, 'endWithPage').mockReturnValue();
  open('a').shown.hangUp();
  await phone.tick(0);
  end.mockReturnValue(new Promise(() => {}));
  open('b').shown.hangUp();
  open('c');
  phone.close();
  expect(send.mock.calls.flat().toSorted()).toEqual(['b', 'c']);
});

test('the end of the session ends the call', async () => {
  open('a');
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  expect(nav.top?.name).toBe('VoiceCallerScreen');
  void nav.restart('LoginPage');
  expect(ended()).toEqual(['a']);
});
