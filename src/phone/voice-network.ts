// The voice network that the passengers' app uses too. Large: it comes while a phone rings.
import AgoraRTC from 'agora-rtc-sdk-ng/min';
import { settings } from '../lib/settings';
import type { Connect } from './voice';

// It would write channels and tokens into the console.
AgoraRTC.setLogLevel(4);

export const connect: Connect = async (channel, token, ended, givenUp) => {
  const microphone = await AgoraRTC.createMicrophoneAudioTrack();
  const client = AgoraRTC.createClient({ mode: 'rtc', codec: 'vp8' });
  const close = () => {
    client.removeAllListeners();
    microphone.close();
    client.leave().catch(() => undefined);
  };
  client.on('user-published', async (user, kind) => {
    if (kind !== 'audio') return;
    (await client.subscribe(user, kind)).play();
  });
  client.on('user-left', ended);
  client.on('connection-state-change', state => state === 'DISCONNECTED' && ended());
  givenUp?.addEventListener('abort', close);
  try {
    givenUp?.throwIfAborted();
    // The network chooses the number of this side.
    await client.join(settings.voiceAppId, channel, token, null);
    await client.publish(microphone);
  } catch (error) {
    close();
    throw error;
  }
  return {
    mute: muted => void microphone.setMuted(muted),
    playThrough: device => client.remoteUsers.forEach(({ audioTrack }) => void audioTrack?.setPlaybackDevice(device)),
    close,
  };
};
