// A call on its screen: what its document says of it, its time, its sound, and its end.
import { makeAutoObservable } from 'mobx';
import { calls } from '../../../data/documents/calls';
import type { VoiceCall } from '../../../data/documents/queries';
import { act } from '../../../flow/act';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { after, every } from '../../../flow/repeat';
import { t } from '../../../lib/translation';
import { closing } from '../../../phone/closing';
import { lockScreen } from '../../../phone/lock-screen';
import { notifications } from '../../../phone/notifications';
import { permissions } from '../../../phone/permissions';
import { sound } from '../../../phone/sound';
import { update } from '../../../phone/update';
import { CALLING, vibration } from '../../../phone/vibration';
import { visibility } from '../../../phone/visibility';
import { voice } from '../../../phone/voice';
import { workWhile } from '../../../services/at-work';
import { VoiceCallService } from '../../../services/calls/VoiceCallService';

/** How long both may talk, and how long it rings at the other side, in seconds. */
const LONGEST = 300;
const RINGING = 60;

export class Call {
  /** Both talk. */
  isRunning = false;
  isMuted = false;
  isLoud = false;
  /** Whether the phone lets the driver choose. */
  canBeLoud = false;
  remaining = LONGEST;
  readonly isIncoming: boolean;
  readonly call: VoiceCall;
  readonly #page: Page;
  #isOver = false;
  #silence = () => {};
  #stopWaiting: (() => void) | undefined;

  constructor(page: Page, call: VoiceCall, isIncoming: boolean) {
    this.#page = page;
    this.call = call;
    this.isIncoming = isIncoming;
    makeAutoObservable(this, { call: false, isIncoming: false }, { autoBind: true });
    // Only the buttons lead out of a call.
    page.onBack = () => true;
    page.untilClosed(update.hold());
    if (isIncoming) page.untilClosed(lockScreen.cover());
    workWhile(() => true, t('Appel gratuit'), page.signal);
  }

  get name(): string {
    return this.isIncoming ? this.call.callerName : this.call.callName;
  }
  get picture(): string | undefined {
    return (this.isIncoming ? this.call.callerImage : this.call.callImage) || undefined;
  }

  /** The answer ends it: whatever has taken the screen away, nobody is left talking to themselves. */
  start(): () => void {
    this.ring();
    const { channelId } = this.call;
    const stop = calls.follow(channelId).listen(found => found && this.apply(found));
    const stopWatching = closing.watch(() => this.#isOver || calls.endWithPage(channelId));
    return () => {
      stop();
      stopWatching();
      this.#silence();
      if (!this.#isOver) VoiceCallService.endCall(channelId);
    };
  }

  private ring(): void {
    const stops = [sound.loop(this.isIncoming ? 'call' : 'ringback')];
    if (this.isIncoming) {
      vibration.start(CALLING);
      stops.push(() => vibration.start([]), this.announce());
    }
    this.#silence = () => {
      for (const stop of stops.splice(0)) stop();
    };
  }
  /** A hidden app cannot come forward by itself: a notification calls the driver. */
  private announce(): () => void {
    const tag = `call ${this.call.channelId}`;
    const failed = (error: unknown) => console.warn(`A call has no notification. ${String(error)}`);
    const clear = () => void notifications.clear(tag).catch(failed);
    const tell = (isVisible: boolean) => {
      if (isVisible) return clear();
      const notice = { tag, title: t('Appel entrant...'), body: this.name, vibrate: CALLING.slice(1), stays: true };
      notifications.show(notice).then(() => this.#isRinging || clear(), failed);
    };
    if (!visibility.visible()) tell(false);
    const stop = visibility.watch(tell);
    this.#isRinging = true;
    return () => {
      this.#isRinging = false;
      stop();
      clear();
    };
  }
  #isRinging = false;

  private apply({ isActive = true, isAccepted = false }: VoiceCall): void {
    if (!isActive) return this.close();
    if (!isAccepted) {
      // The caller gives up by themselves, unless their app has gone, or has never got into the channel.
      const patience = this.isIncoming ? 2 * RINGING : RINGING;
      this.#stopWaiting ??= after(this.#page, patience * 1000, this.hangUp);
      return;
    }
    if (this.isRunning) return;
    // Another phone of the driver's has answered.
    if (this.isIncoming) this.close();
    else this.run();
  }

  private run(): void {
    if (this.isRunning) return;
    this.isRunning = true;
    this.#silence();
    this.#stopWaiting?.();
    every(this.#page, 1000, this.count);
    void voice.canChooseSpeaker().then(
      canBeLoud => (this.canBeLoud = canBeLoud),
      () => undefined,
    );
  }
  /** Second by second: the phone may put its clock right while they talk. */
  private count(): void {
    if (--this.remaining === 0) this.hangUp();
  }

  /** A failure leaves the call as it is: the driver can try again. */
  async answer(): Promise<void> {
    this.#silence();
    const allowed = await permissions.ask('microphone');
    if (allowed === 'denied') {
      void showMessage(t('Autorisez le microphone dans les réglages de votre téléphone.'), 'error');
      return;
    }
    const join = async () => {
      await VoiceCallService.answer(this.call);
      this.run();
    };
    const failed = (error: unknown) => console.error(`A call was not answered. ${String(error)}`);
    await act(this.#page, 'answer', join, { wait: false, failed });
  }
  /** At once, whatever the network does. */
  hangUp(): void {
    if (this.#isOver) return;
    VoiceCallService.endCall(this.call.channelId);
    this.close();
  }
  /** The call has ended, or goes on without this phone. */
  private close(): void {
    if (this.#isOver) return;
    this.#isOver = true;
    this.#silence();
    voice.leave(this.call.channelId);
    this.#page.vanishes = true;
    nav.close(this.#page);
  }

  mute(): void {
    this.isMuted = !this.isMuted;
    voice.mute(this.isMuted);
  }
  switchSpeaker(): void {
    this.isLoud = !this.isLoud;
    void voice.setSpeaker(this.isLoud);
  }
}
