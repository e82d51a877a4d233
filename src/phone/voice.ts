// Talks with somebody over the network: one channel at a time, which both sides join.
import { settings } from '../lib/settings';
import { clock } from './clock';
import { listeners } from './listeners';

/** One joined channel, whoever carries the sound. */
export interface Line {
  mute(muted: boolean): void;
  /** Lets the others be heard through this output of the phone. */
  playThrough(device: string): void;
  close(): void;
}
/**
 * `ended` is told when the line broke for good, or when the other side has gone. The signal gives up what is still on its way: on
 * a dead line the network would be tried for ever.
 */
export type Connect = (channel: string, token: string, ended: () => void, givenUp?: AbortSignal) => Promise<Line>;

interface Voice {
  /** Whether this app carries calls at all. */
  isThere(): boolean;
  /** Fetches what is needed, ahead of a call that rings. */
  prepare(): void;
  /** Leaves the channel joined before. Fails without a microphone, and when the network lets nothing through. */
  join(channel: string, token: string): Promise<void>;
  /** Does nothing once another channel has been joined. */
  leave(channel: string): void;
  mute(muted: boolean): void;
  /** Whether the phone lets an app choose between earpiece and loudspeaker. */
  canChooseSpeaker(): Promise<boolean>;
  setSpeaker(on: boolean): Promise<void>;
  /** Tells each channel that has given way to another one, and whose other side has gone. */
  onEnd(listener: (channel: string) => void): () => void;
}

/** The one who carries the sound; the simulator has its own. */
export const carrier: { isThere: boolean; load: () => Promise<Connect> } = {
  isThere: Boolean(settings.voiceAppId),
  // Read in place, so that a build without it leaves the whole library out.
  load: import.meta.env.VITE_VOICE_APP_ID
    ? async () => (await import('./voice-network')).connect
    : () => Promise.reject(new Error('This app carries no calls')),
};

const PATIENCE = 15_000;
const ended = listeners<string>();
let current: { channel: string; attempt: AbortController; line?: Line } | undefined;

function leave(channel: string) {
  if (current?.channel !== channel) return;
  current.line?.close();
  current.attempt.abort();
  current = undefined;
}
function end(channel: string) {
  leave(channel);
  ended.tell(channel);
}

async function outputs() {
  const devices = await navigator.mediaDevices.enumerateDevices();
  const named = (name: RegExp) =>
    devices.find(({ kind, label }) => kind === 'audiooutput' && name.test(label))?.deviceId;
  return { speaker: named(/speakerphone|haut-parleur/i), earpiece: named(/earpiece|écouteur/i) };
}

export const voice: Voice = {
  isThere: () => carrier.isThere,
  prepare: () => void carrier.load().catch(() => undefined),

  async join(channel, token) {
    if (current) end(current.channel);
    const attempt = new AbortController();
    const joined: NonNullable<typeof current> = (current = { channel, attempt });
    const isWanted = () => current === joined;
    const joining = carrier
      .load()
      .then(connect => connect(channel, token, () => isWanted() && end(channel), attempt.signal));
    // The driver may have hung up meanwhile, or it took too long.
    void joining.then(line => isWanted() || line.close()).catch(() => undefined);
    let stopClock = () => {};
    const late = new Promise<never>((_, fail) => {
      stopClock = clock.after(PATIENCE, () => fail(new Error('The network lets no voice through')));
    });
    try {
      joined.line = await Promise.race([joining, late]);
      if (!isWanted()) throw new Error('The call was ended before it began');
    } catch (error) {
      if (isWanted()) leave(channel);
      throw error;
    } finally {
      stopClock();
    }
  },
  leave,
  mute: muted => current?.line?.mute(muted),

  async canChooseSpeaker() {
    const { speaker, earpiece } = await outputs();
    return speaker !== undefined && earpiece !== undefined;
  },
  async setSpeaker(on) {
    const { speaker, earpiece } = await outputs();
    const device = on ? speaker : earpiece;
    if (device) current?.line?.playThrough(device);
  },

  onEnd: ended.watch,
};
