// The ringing of a ride offer: one alert at a time, in whichever window of the app it sounds.
import { remembered } from '../../data/store/remembered';
import { change } from '../../data/store/keys';
import { clock } from '../../phone/clock';
import { ports } from '../../phone/ports';
import { sound } from '../../phone/sound';
import { RING_TIME } from '../../records/offer';

const PORT = 'background_audio_port';

/** The alert that sounds in this window; the function ends it. */
let own: (() => void) | undefined;

function silenceOwn(): void {
  own?.();
  own = undefined;
}

let last: Promise<unknown> = Promise.resolve();
/** Each step sees what the one before it has written, whoever asked for it. */
function inTurn<T>(step: () => Promise<T>): Promise<T> {
  const done = last.then(step);
  last = done.catch(() => undefined);
  return done;
}

export const AudioManager = {
  /** At the start of the app: an alert during which it was closed must not keep the next one silent. */
  async start(): Promise<void> {
    // This window hears its own word too, and a new alert may have begun since it was sent.
    ports.listen(
      PORT,
      message => message === 'stop' && inTurn(async () => (await remembered.getPlayAudio()) || silenceOwn()),
    );
    await inTurn(() => remembered.savePlayAudio(false));
  },

  /** Rings for `RING_TIME`, whatever the name says; beside another alert it does nothing. */
  playAudioForTenSeconds(): Promise<void> {
    return inTurn(async () => {
      let isFirst = true;
      await change('playAudio', sounding => {
        isFirst = !sounding;
        return true;
      });
      if (!isFirst) return;
      silenceOwn();
      const hush = sound.loop('ring');
      const alert = () => {
        stopClock();
        hush();
      };
      // Ends its own alert only: the next offer's may have begun by then.
      const stopClock = clock.after(RING_TIME, () => own === alert && void AudioManager.stopAudio());
      own = alert;
    });
  },

  /** Silences the alert everywhere; whoever starts one after this call is heard. */
  stopAudio(): Promise<void> {
    return inTurn(async () => {
      silenceOwn();
      await remembered.savePlayAudio(false);
      ports.send(PORT, 'stop');
    });
  },
};
