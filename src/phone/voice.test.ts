import { expect, test, vi } from 'vitest';
import { clock } from './clock';
import { carrier, voice } from './voice';

/** The voice network's library on a dead line: it goes on trying until it is told to leave. */
const { microphone, client } = vi.hoisted(() => {
  const microphone = { isOpen: false, close: () => void (microphone.isOpen = false) };
  const client = {
    on() {},
    removeAllListeners() {},
    join: vi.fn(() => new Promise((_, fail) => (client.leave = async () => fail(new Error('Left'))))),
    leave: async () => {},
  };
  return { microphone, client };
});
vi.mock('agora-rtc-sdk-ng/min', () => ({
  default: {
    setLogLevel() {},
    createClient: () => client,
    createMicrophoneAudioTrack: async () => Object.assign(microphone, { isOpen: true }),
  },
}));
carrier.load = async () => (await import('./voice-network')).connect;

let loseHeart = () => {};
vi.spyOn(clock, 'after').mockImplementation((_, call) => ((loseHeart = call), () => {}));

test.each([
  ['does not get through', () => loseHeart()],
  ['is given up on its way', () => voice.leave('a')],
])('a call that %s leaves no microphone open', async (_, end) => {
  client.join.mockClear();
  const joining = voice.join('a', 'token');
  await vi.waitFor(() => expect(client.join).toHaveBeenCalled());
  expect(microphone.isOpen).toBe(true);
  end();
  await expect(joining).rejects.toThrow();
  expect(microphone.isOpen).toBe(false);
});
