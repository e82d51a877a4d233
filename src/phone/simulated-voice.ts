// A voice between two browsers: the simulator passes their greetings on, and the sound goes straight from one to the other.
import type { Connect } from './voice';

/** What the simulator tells: who has come or gone, and what the other side says about its connection. */
type Told = 'come' | 'gone' | RTCSessionDescriptionInit;

/** The machine's microphone, or a tone where there is none. */
async function listenHere(): Promise<MediaStream> {
  const real = await navigator.mediaDevices?.getUserMedia({ audio: true }).catch(() => undefined);
  if (real) return real;
  const audio = new AudioContext();
  const out = audio.createMediaStreamDestination();
  const tone = new OscillatorNode(audio, { frequency: 440 });
  tone.connect(new GainNode(audio, { gain: 0.2 })).connect(out);
  tone.start();
  return out.stream;
}

/** With all its ways in it, so that nothing has to follow. */
async function describe(peer: RTCPeerConnection, description: RTCSessionDescriptionInit) {
  await peer.setLocalDescription(description);
  if (peer.iceGatheringState !== 'complete') {
    await new Promise<void>(done => {
      const look = () => peer.iceGatheringState === 'complete' && done();
      peer.addEventListener('icegatheringstatechange', look);
      setTimeout(done, 2000);
    });
  }
  return peer.localDescription!;
}

export const connect: Connect = async (channel, token, ended) => {
  const address = `/simulator/voice?${new URLSearchParams({ channel, token, side: crypto.randomUUID() })}`;
  const here = await listenHere();
  const speaker = new Audio();
  let peer: RTCPeerConnection | undefined;
  const say = (told: RTCSessionDescriptionInit) => fetch(address, { method: 'POST', body: JSON.stringify(told) });

  function open(): RTCPeerConnection {
    peer?.close();
    peer = new RTCPeerConnection();
    peer.ontrack = ({ streams: [stream] }) => {
      speaker.srcObject = stream!;
      speaker.play().catch(error => console.warn(`Nobody is heard. ${String(error)}`));
    };
    for (const track of here.getTracks()) peer.addTrack(track, here);
    return peer;
  }
  async function hear(told: Told) {
    if (told === 'gone') return ended();
    if (told === 'come') {
      const caller = open();
      return say(await describe(caller, await caller.createOffer()));
    }
    if (told.type === 'answer') return peer?.setRemoteDescription(told);
    const called = open();
    await called.setRemoteDescription(told);
    return say(await describe(called, await called.createAnswer()));
  }

  const line = new EventSource(address);
  const close = () => {
    line.close();
    peer?.close();
    speaker.srcObject = null;
    for (const track of here.getTracks()) track.stop();
  };
  line.onmessage = ({ data }) => void hear(JSON.parse(data));
  try {
    await new Promise((done, fail) => {
      line.onopen = done;
      line.onerror = () => fail(new Error('The voice network refuses this call'));
    });
  } catch (error) {
    close();
    throw error;
  }
  line.onerror = ended;
  return {
    mute: muted => here.getTracks().forEach(track => (track.enabled = !muted)),
    playThrough: device => void (speaker as { setSinkId?(id: string): Promise<void> }).setSinkId?.(device),
    close,
  };
};
