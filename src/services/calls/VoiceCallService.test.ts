import { beforeEach, expect, test, vi } from 'vitest';
import { calls } from '../../data/documents/calls';
import type { Found } from '../../data/documents/database';
import type { VoiceCall } from '../../data/documents/queries';
import { read, write } from '../../data/store/keys';
import { simulatePhone } from '../../phone/simulated';
import { voice } from '../../phone/voice';
import { User } from '../../records/account';
import { session } from '../session';
import { VoiceCallService } from './VoiceCallService';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const place = vi.spyOn(calls, 'place');
const end = vi.spyOn(calls, 'end').mockResolvedValue();
const reply = vi.fn<typeof fetch>();
vi.stubGlobal('fetch', reply);

let tell: (found: Found<VoiceCall>[]) => void;
vi.spyOn(calls, 'listen').mockImplementation(() => ({
  listen(told) {
    tell = told;
    return () => {};
  },
}));
const wanted = new AbortController().signal;
const screens = { showIncoming: vi.fn(), showOutgoing: vi.fn() };
VoiceCallService.start(screens);

beforeEach(async () => {
  for (const mock of [place, end, reply, screens.showIncoming, screens.showOutgoing]) mock.mockClear();
  place.mockResolvedValue();
  phone.channel = undefined;
  reply.mockImplementation(async () => Response.json({ token: 'signed' }));
  await session.start(User.fromJson({ id: 7, firstname: 'Koffi', tokenSalt: 'secret' }));
});

const ringing = (id: string, more: object = {}) =>
  ({
    id,
    callerId: '2',
    callerName: 'Afi',
    callName: 'Koffi',
    receiverId: '7',
    channelId: id,
    token: 'token',
    timestamp: '',
    ...more,
  }) as Found<VoiceCall>;

test('each call rings once, and one that cannot be read hides no other', () => {
  tell([ringing('a')]);
  tell([ringing('a'), ringing('b', { token: undefined }), ringing('c')]);
  // Answered, it is told anew.
  tell([ringing('a', { isAccepted: true }), ringing('c'), ringing('on another phone', { isAccepted: true })]);
  expect(screens.showIncoming.mock.calls.map(([{ channelId }]) => channelId)).toEqual(['a', 'c']);
});

test('the other side is rung once the driver can be heard', async () => {
  place.mockImplementation(async ({ channelId }) => expect(phone.channel).toBe(channelId));
  await VoiceCallService.startCall({ id: 2, firstname: 'Afi' }, wanted);
  const [call] = place.mock.lastCall!;
  expect(call).toMatchObject({
    callerId: '7',
    callerName: 'Koffi',
    callName: 'Afi',
    receiverId: '2',
    token: 'signed',
    isActive: true,
    isAccepted: false,
    timestamp: expect.stringMatching(/^[\d-]+T[\d:.]+$/),
  });
  expect(screens.showOutgoing).toHaveBeenCalledExactlyOnceWith(call);
});

test.each([
  ['without a token', () => reply.mockResolvedValue(new Response('', { status: 401 })), 0],
  ['without a network for the sound', () => phone.setOnline(false), 0],
  ['without an answer from the database', () => place.mockRejectedValue(new Error('unavailable')), 1],
])('%s nobody is rung, and no channel stays open', async (_, prepare, placed) => {
  prepare();
  await expect(VoiceCallService.startCall({ id: 2 }, wanted)).rejects.toThrow();
  phone.setOnline(true);
  expect([place.mock.calls.length, phone.channel]).toEqual([placed, undefined]);
  expect(screens.showOutgoing).not.toHaveBeenCalled();
});

test('whoever answers a call gives up their own, which has still to ring', async () => {
  let sign = () => {};
  reply.mockReturnValue(new Promise(done => (sign = () => done(Response.json({ token: 'signed' })))));
  const calling = VoiceCallService.startCall({ id: 2 }, wanted);
  await VoiceCallService.answer(ringing('a'));
  sign();
  await calling;
  expect([phone.channel, place.mock.calls.length, screens.showOutgoing.mock.calls.length]).toEqual(['a', 0, 0]);
});

test.each([
  ['waits for its token', () => reply],
  ['is on its way into its channel', () => vi.spyOn(voice, 'join')],
])('whoever answers a call hears of no error when their own %s', async (_, find) => {
  const step = find();
  let fail = () => {};
  step.mockClear().mockReturnValueOnce(new Promise<never>((_, no) => (fail = () => no(new Error('Gone')))));
  const calling = VoiceCallService.startCall({ id: 2 }, wanted);
  await vi.waitFor(() => expect(step).toHaveBeenCalled());
  await VoiceCallService.answer(ringing('a'));
  fail();
  await expect(calling).resolves.toBeUndefined();
  expect([phone.channel, place.mock.calls.length]).toEqual(['a', 0]);
});

test('whoever answers a call ends their own that rings already', async () => {
  await VoiceCallService.startCall({ id: 2 }, wanted);
  const [{ channelId }] = place.mock.lastCall!;
  await VoiceCallService.answer(ringing('a'));
  expect([phone.channel, end.mock.calls]).toEqual(['a', [[channelId]]]);
});

test('a call that an earlier run of the app has left ends at the next start, and none that another window goes on with', async () => {
  await VoiceCallService.startCall({ id: 2 }, wanted);
  const [{ channelId }] = place.mock.lastCall!;
  await write('own_calls', [channelId, 'left']);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'new' }));
  await phone.tick(0);
  expect([end.mock.calls, await read('own_calls')]).toEqual([[['left']], [channelId]]);
});
