// The app's own sounds. Until the driver has touched the app after a start, the browser may keep it silent.
import { listeners } from './listeners';
import call from './sounds/call.ogg';
import demarre from './sounds/attention_demarre.ogg';
import radar from './sounds/attention_radar.ogg';
import ring from './sounds/ring.ogg';
import ringback from './sounds/ringback.ogg';

const files = {
  ring,
  call,
  ringback,
  attention_radar: radar,
  /** The driver is still far from the passenger. */
  attention_demarre: demarre,
};
export type SoundName = keyof typeof files;

interface Sound {
  /** False while the phone would keep the app silent; unknown until it was tried. */
  allowed(): boolean | undefined;
  watch(listener: () => void): () => void;
  /** Finds out whether the app is heard, and goes on trying with each touch until it is. */
  unlock(): Promise<void>;
  /** Plays until the function given back is called; a sound that the phone holds back begins with the first touch. */
  loop(name: SoundName): () => void;
  /** Plays once, to its end or until the signal; not at all where the phone holds it back. */
  play(name: SoundName, signal?: AbortSignal): Promise<void>;
}

let allowed: boolean | undefined;
const changed = listeners<void>();

function tell(now: boolean) {
  if (now === allowed) return;
  allowed = now;
  changed.tell();
}

/** Starts a sound, and learns from it whether the phone lets the app be heard. */
async function start(audio: HTMLAudioElement): Promise<boolean> {
  try {
    await audio.play();
    tell(true);
    return true;
  } catch (error) {
    const { name } = error as Error;
    if (name === 'NotAllowedError') tell(false);
    // An "AbortError" was ended before it began.
    else if (name !== 'AbortError') console.warn(`A sound is not heard. ${String(error)}`);
    return false;
  }
}

export const sound: Sound = {
  allowed: () => allowed,
  watch: changed.watch,

  async unlock() {
    // Heard by nobody. Without a sound played while it was visible, a hidden app's first one would wait.
    const probe = new Audio(ring);
    probe.volume = 0;
    const isHeard = await start(probe);
    probe.pause();
    if (!isHeard) addEventListener('pointerup', () => void sound.unlock(), { once: true, capture: true });
  },

  loop(name) {
    const audio = new Audio(files[name]);
    audio.loop = true;
    let isWanted = true;
    const begin = () => void (isWanted && audio.paused && start(audio));
    begin();
    const stopWaiting = sound.watch(() => allowed && begin());
    return () => {
      isWanted = false;
      stopWaiting();
      audio.pause();
    };
  },

  async play(name, signal) {
    const audio = new Audio(files[name]);
    const ended = new Promise(done => {
      audio.addEventListener('ended', done, { once: true });
      audio.addEventListener('pause', done, { once: true });
    });
    signal?.addEventListener('abort', () => audio.pause(), { once: true });
    if (await start(audio)) await ended;
  },
};
