// Makes the app's own sounds and writes them to src/phone/sounds: `node tools/sounds.mjs` after a change in here.
import { mkdir, writeFile } from 'node:fs/promises';
import { chromium } from '@playwright/test';
import { findChromium } from '../scripts/chromium.mjs';

const folder = new URL('../src/phone/sounds/', import.meta.url);

/** Runs in the browser: draws a sound as a curve, and gives it as packets of the Opus codec. */
async function record(name) {
  const RATE = 48_000;
  // Middle frequencies of the three bands that make a vowel.
  const VOWELS = {
    a: [750, 1300, 2600],
    an: [620, 950, 2500],
    on: [430, 800, 2500],
    é: [400, 2000, 2700],
  };

  const sounds = {
    // Two quick runs up a chord, then a breath: bright enough for a street, and no siren.
    ring: [
      2,
      audio => [0, 0.62].forEach(at => [659, 831, 988, 1319].forEach((note, i) => bell(audio, at + i * 0.12, note))),
    ],
    // A call: the trill of an old telephone, twice, unlike the bells of a ride offer.
    call: [3, audio => [0, 1].forEach(at => trill(audio, at, 0.7))],
    // What a caller hears while it rings elsewhere: one calm tone, half as loud, since a page cannot turn the phone down.
    ringback: [4, audio => hum(audio, 0, 1.5), 0.5],
    attention_radar: [2.5, audio => warn(audio, ['a', 't an', 's on', '', 'r a', 'd a'])],
    attention_demarre: [2.5, audio => warn(audio, ['a', 't an', 's on', '', 'd é', 'm a'])],
  };

  /** One struck bar: the note, and two overtones that die away sooner. */
  function bell(audio, at, note) {
    for (const [times, loudness, length] of [
      [1, 0.5, 0.5],
      [2, 0.35, 0.3],
      [4, 0.25, 0.12],
    ]) {
      const tone = new OscillatorNode(audio, { frequency: note * times });
      const gain = new GainNode(audio, { gain: 0 });
      gain.gain.setValueAtTime(0, at);
      gain.gain.linearRampToValueAtTime(loudness, at + 0.004);
      gain.gain.exponentialRampToValueAtTime(0.001, at + length);
      tone.connect(gain).connect(audio.destination);
      tone.start(at);
      tone.stop(at + length);
    }
  }

  function trill(audio, at, length) {
    for (let i = 0; i < length / 0.05; i++) strike(audio, at + i * 0.05, i % 2 ? 1047 : 784, 0.05);
  }
  function strike(audio, at, frequency, length) {
    const tone = new OscillatorNode(audio, { type: 'triangle', frequency });
    tone.connect(audio.destination);
    tone.start(at);
    tone.stop(at + length);
  }
  function hum(audio, at, length) {
    const tone = new OscillatorNode(audio, { frequency: 425 });
    const gain = new GainNode(audio, { gain: 0 });
    gain.gain.linearRampToValueAtTime(0.3, at + 0.03);
    gain.gain.setValueAtTime(0.3, at + length - 0.05);
    gain.gain.linearRampToValueAtTime(0, at + length);
    tone.connect(gain).connect(audio.destination);
    tone.start(at);
    tone.stop(at + length);
  }

  /** Two notes that ask for attention, then a voice: each syllable is a vowel, after a consonant if it has one. */
  function warn(audio, syllables) {
    bell(audio, 0, 988);
    bell(audio, 0.18, 740);
    syllables.forEach((syllable, i) => {
      const [vowel, consonant] = syllable.split(' ').toReversed();
      const at = 0.55 + i * 0.28;
      if (consonant) hiss(audio, at, consonant === 's' ? 0.09 : 0.03);
      if (vowel) sing(audio, at + (consonant ? 0.06 : 0), VOWELS[vowel], 175 - i * 8);
    });
  }
  function sing(audio, at, bands, pitch) {
    const voice = new OscillatorNode(audio, { type: 'sawtooth', frequency: pitch });
    const gain = new GainNode(audio, { gain: 0 });
    gain.gain.setValueAtTime(0, at);
    gain.gain.linearRampToValueAtTime(2.4, at + 0.03);
    gain.gain.setValueAtTime(2.4, at + 0.15);
    gain.gain.linearRampToValueAtTime(0, at + 0.21);
    for (const frequency of bands) {
      voice.connect(new BiquadFilterNode(audio, { type: 'bandpass', frequency, Q: 9 })).connect(gain);
    }
    gain.connect(audio.destination);
    voice.start(at);
    voice.stop(at + 0.21);
  }
  function hiss(audio, at, length) {
    const noise = new AudioBuffer({ length: RATE * length, sampleRate: RATE });
    noise.getChannelData(0).forEach((_, i, all) => (all[i] = Math.sin(i * i * 12.9898) * 0.12));
    const source = new AudioBufferSourceNode(audio, { buffer: noise });
    source.connect(new BiquadFilterNode(audio, { type: 'highpass', frequency: 3500 })).connect(audio.destination);
    source.start(at);
  }

  const [seconds, draw, loudness = 1] = sounds[name];
  const audio = new OfflineAudioContext(1, seconds * RATE, RATE);
  draw(audio);
  const curve = (await audio.startRendering()).getChannelData(0);
  // As loud as a phone can be: the peaks are rounded off, and the codec needs some room above them.
  const peak = curve.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  const loud = curve.map(value => Math.tanh((2.5 * value) / peak) * 0.85 * loudness);

  const packets = [];
  let head;
  const encoder = new AudioEncoder({
    output(chunk, { decoderConfig } = {}) {
      head ??= [...new Uint8Array(decoderConfig.description)];
      const packet = new Uint8Array(chunk.byteLength);
      chunk.copyTo(packet);
      packets.push([...packet]);
    },
    error: error => console.error(error),
  });
  encoder.configure({ codec: 'opus', sampleRate: RATE, numberOfChannels: 1, bitrate: 40_000 });
  const format = { format: 'f32', sampleRate: RATE, numberOfFrames: loud.length, numberOfChannels: 1 };
  encoder.encode(new AudioData({ ...format, timestamp: 0, data: loud }));
  await encoder.flush();
  return { head, packets, samples: loud.length };
}

/** The checksum of Ogg pages. */
function checksum(bytes) {
  let sum = 0;
  for (const byte of bytes) {
    sum ^= byte << 24;
    for (let bit = 0; bit < 8; bit++) sum = sum & 0x80000000 ? (sum << 1) ^ 0x04c11db7 : sum << 1;
  }
  return sum >>> 0;
}

/** One page of an Ogg file; `end` is the number of samples played by its end. */
function oggPage(number, flags, end, packets) {
  // A packet's length is a row of 255s and the rest.
  const lengths = packets.flatMap(({ length }) => [...Array(Math.floor(length / 255)).fill(255), length % 255]);
  const head = Buffer.alloc(27);
  head.write('OggS');
  head[5] = flags;
  head.writeBigInt64LE(BigInt(end), 6);
  head.writeUInt32LE(1, 14);
  head.writeUInt32LE(number, 18);
  head[26] = lengths.length;
  const page = Buffer.concat([head, Buffer.from(lengths), ...packets.map(packet => Buffer.from(packet))]);
  page.writeUInt32LE(checksum(page), 22);
  return page;
}

function oggFile({ head, packets, samples }) {
  const START = 2;
  const END = 4;
  const SAMPLES = 960;
  const tags = Buffer.concat([Buffer.from('OpusTags'), Buffer.alloc(8)]);
  const pages = [oggPage(0, START, 0, [head]), oggPage(1, 0, 0, [tags])];
  // The codec begins with a little silence, which players leave out.
  const silence = head[10] + head[11] * 256;
  for (let at = 0; at < packets.length; at += 50) {
    const isLast = at + 50 >= packets.length;
    const end = isLast ? silence + samples : (at + 50) * SAMPLES;
    pages.push(oggPage(pages.length, isLast ? END : 0, end, packets.slice(at, at + 50)));
  }
  return Buffer.concat(pages);
}

await mkdir(folder, { recursive: true });
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
// Only a page served safely may use the codec.
await page.route('**', route => route.fulfill({ contentType: 'text/html', body: '' }));
await page.goto('http://localhost/');
for (const name of ['ring', 'call', 'ringback', 'attention_radar', 'attention_demarre']) {
  await writeFile(new URL(`${name}.ogg`, folder), oggFile(await page.evaluate(record, name)));
}
await browser.close();
