import { beforeEach, expect, test, vi } from 'vitest';
import { repository } from '../data/repository';
import { newId } from '../lib/new-id';
import { fingerprint } from '../phone/fingerprint';
import { simulatePhone } from '../phone/simulated';
import type { SimulatedPhone } from '../phone/simulated';

let phone: SimulatedPhone;
let rememberedSignIn: (typeof import('./remembered-sign-in'))['rememberedSignIn'];
/** The phone has closed the app: only what it keeps is still there. */
const restart = async () => {
  ({ rememberedSignIn } = await import(/* @vite-ignore */ `./remembered-sign-in?run=${newId()}`));
};
beforeEach(async () => {
  phone = simulatePhone();
  await restart();
});

const remember = (password: string) => rememberedSignIn.remember('0161000001', '+229', password);
/** The phone's answer has been dealt with; making keys takes a busy machine its time. */
const answered = () => vi.waitFor(async () => expect(await repository.getKeyEnc()).not.toBe(''), 4000);

test('the phone asks once; later passwords are sealed without a question', async () => {
  await remember('demo1234');
  await answered();
  await remember('Été-2026');
  expect(phone.touches).toBe(1);
  expect(await repository.getPassword()).not.toContain('Été');
  expect(await rememberedSignIn.recall()).toBe('Été-2026');
  expect(phone.touches).toBe(2);
});

test.each([
  ['without a secret of its own', () => (phone.secret = undefined)],
  ['whose driver refused at first', () => (phone.finger = 'refused')],
])('a phone %s still checks the driver', async (_, prepare) => {
  prepare();
  await remember('demo1234');
  await answered();
  phone.finger = 'refused';
  expect(await rememberedSignIn.recall()).toBeUndefined();
  phone.finger = 'passes';
  expect(await rememberedSignIn.recall()).toBe('demo1234');
});

test.each([
  ['has lost', () => (phone.finger = 'refused')],
  ['still has, but with another secret', () => (phone.secret = new Uint8Array(32).fill(5).buffer)],
])('signing in by password helps a driver whose key the phone %s', async (_, change) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  await remember('demo1234');
  await answered();
  change();
  expect(await rememberedSignIn.recall()).toBeUndefined();
  await restart();
  await remember('demo1234');
  phone.finger = 'passes';
  // Another key, with another secret.
  phone.secret = new Uint8Array(32).fill(7).buffer;
  expect(await rememberedSignIn.recall()).toBe('demo1234');
  expect(await rememberedSignIn.recall()).toBe('demo1234');
});

test('an answer that comes after the sign-out brings nothing back', async () => {
  let touch = () => {};
  fingerprint.enrol = () => new Promise(done => (touch = () => done({ id: new ArrayBuffer(16), secret: undefined })));
  await remember('demo1234');
  await repository.forgetSignIn();
  touch();
  await new Promise(done => setTimeout(done, 20));
  expect(await rememberedSignIn.exists()).toBe(false);
  expect(await repository.getKeyEnc()).toBe('');
});

test('a phone that does not tell whether it can check its driver holds no sign-in up', async () => {
  fingerprint.supported = () => new Promise(() => {});
  await remember('demo1234');
  expect(await rememberedSignIn.exists()).toBe(true);
});
