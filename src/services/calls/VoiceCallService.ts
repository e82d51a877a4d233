// Voice calls between the driver and one other person: who calls, what rings, and the channel in which both talk.
import { reaction } from 'mobx';
import { calls } from '../../data/documents/calls';
import type { Found } from '../../data/documents/database';
import type { VoiceCall } from '../../data/documents/queries';
import { change, read } from '../../data/store/keys';
import { getVoiceToken } from '../../data/voice-token';
import { Stamp } from '../../lib/stamp';
import { closing } from '../../phone/closing';
import { lock } from '../../phone/lock';
import { voice } from '../../phone/voice';
import { session } from '../session';

/** What opens the screens of calls; the app hands it over. */
interface CallScreens {
  showIncoming(call: VoiceCall): void;
  showOutgoing(call: VoiceCall): void;
}
let screens: CallScreens;

export interface Called {
  id: number;
  firstname?: string | undefined;
}

const needed = ['callerId', 'callerName', 'callName', 'receiverId', 'channelId', 'token'] as const;
/** Written by another app: without one of these there is no call. */
const isWhole = (call: Found<VoiceCall>) =>
  needed.every(key => typeof call[key] === 'string') && call.id === call.channelId;

let attempt: AbortController | undefined;

const keepOwn = (next: (channels: string[]) => string[]) =>
  change('own_calls', (channels = []) => next(channels)).catch((error: unknown) =>
    console.warn(`A call would ring on after the app. ${String(error)}`),
  );
/** The phone has closed the app before the other side could hear of the end of a call: it may still ring there. */
async function endLeft(driver: number | undefined): Promise<void> {
  if (driver === undefined) return;
  for (const channel of (await read('own_calls')) ?? [])
    void lock.alone(`call ${channel}`, async () => VoiceCallService.endCall(channel));
}
/** As long as the page lives: no other window takes the call for one that was left. */
const keepForThisWindow = (channel: string) => void lock.alone(`call ${channel}`, () => new Promise(() => {}));

let stopListening = () => {};

/** Each call of the driver's rings once, however often the whole list is told. */
function listenForCalls(driver: number | undefined): void {
  stopListening();
  stopListening = () => {};
  if (driver === undefined || !voice.isThere()) return;
  let known = new Set<string>();
  stopListening = calls.listen(driver).listen(found => {
    const before = known;
    known = new Set(found.map(({ id }) => id));
    // One that was answered before this phone heard of it runs on another.
    for (const call of found.filter(({ id, isAccepted }) => !before.has(id) && isAccepted !== true)) {
      if (isWhole(call)) screens.showIncoming(call);
      else console.warn('A call cannot be read.');
    }
  });
}

export const VoiceCallService = {
  /** Called once, when the app starts. */
  start(given: CallScreens): void {
    screens = given;
    // Whoever takes another call, or is left alone in one, has ended that call and no other.
    voice.onEnd(channel => VoiceCallService.endCall(channel));
    reaction(() => session.user?.id, listenForCalls, { fireImmediately: true });
    reaction(() => session.user?.id, endLeft, { fireImmediately: true });
  },

  /**
   * Calls somebody; the phone is allowed to hear the driver. Fails when nobody would be rung, or nobody heard. Nothing rings once
   * it is given up, by the driver or because they answer somebody else.
   */
  async startCall({ id, firstname = '' }: Called, givenUp: AbortSignal): Promise<void> {
    const channelId = crypto.randomUUID();
    const own = (attempt = new AbortController());
    givenUp.addEventListener('abort', () => own.abort());
    const { signal } = own;
    signal.addEventListener('abort', () => voice.leave(channelId));
    const failed = (error: unknown) => {
      if (!signal.aborted) throw error;
    };
    const token = await getVoiceToken(channelId).catch(failed);
    if (signal.aborted || token === undefined) return;
    const call: VoiceCall = {
      callerId: String(session.user?.id ?? 0),
      callerName: session.user?.firstname ?? '',
      callName: firstname,
      receiverId: String(id),
      channelId,
      isActive: true,
      isAccepted: false,
      token,
      callerImage: '',
      callImage: '',
      timestamp: Stamp.local().toIso(),
    };
    await voice.join(channelId, token).catch(failed);
    if (signal.aborted) return;
    try {
      keepForThisWindow(channelId);
      await keepOwn(channels => [...channels, channelId]);
      await calls.place(call, signal);
    } catch (error) {
      VoiceCallService.endCall(channelId);
      if (signal.aborted) return;
      throw error;
    }
    attempt = undefined;
    screens.showOutgoing(call);
  },

  async answer({ channelId, token }: VoiceCall): Promise<void> {
    attempt?.abort();
    await voice.join(channelId, token);
    calls.accept(channelId).catch(error => console.warn(`The caller does not know of the answer. ${String(error)}`));
  },

  /** At once, with or without a network; the other side hears of it as soon as there is one. */
  endCall(channel: string): void {
    voice.leave(channel);
    // Nobody rings on because the app was closed before the database had heard of the end.
    const stopWatching = closing.watch(() => calls.endWithPage(channel));
    calls
      .end(channel)
      .catch(error => console.warn(`The end of a call is not known. ${String(error)}`))
      .finally(() => {
        stopWatching();
        void keepOwn(channels => channels.filter(other => other !== channel));
      });
  },
};
