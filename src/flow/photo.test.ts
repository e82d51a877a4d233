// Tests what a driver sees while a large photo is read, and what they hear when the platform refuses one.
import { afterEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { english } from '../lib/english';
import { translation } from '../lib/translation';
import { photos } from '../phone/photos';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { session } from '../services/session';
import { messages, showMessage } from './messages';
import { nav } from './navigator';
import { Page } from './page';
import { choosePhoto, sendPhoto } from './photo';

const phone = simulatePhone();
afterEach(() => vi.restoreAllMocks());

test('nothing can be tapped while the phone reads a large photo', async () => {
  void nav.push('LandingPage');
  const page = nav.top!;
  phone.photo = new Blob(['large']);
  let read: (photo?: Blob) => void = () => {};
  vi.spyOn(photos, 'read').mockReturnValue(new Promise(done => (read = done)));
  void showMessage('La photo est floue.', 'error');
  const chosen = choosePhoto(page, { title: 'Photo', camera: 'Camera', gallery: 'Galerie' });
  expect(messages.current).toBeUndefined();
  const [question] = page.dialogs;
  if (question?.kind === 'question') question.answer('gallery');
  await vi.waitFor(() => expect(page.dialogs.map(({ kind }) => kind)).toEqual(['wait']));
  read(undefined);
  expect(await chosen).toBeUndefined();
  expect(page.dialogs).toHaveLength(0);
  expect(messages.current?.text).toBe('Veuillez choisir une image.');
});

test.each([
  ['taken', async () => ({ Done: true }), 'Mise à jour effectuée.', 1],
  ['refused', async () => ({ Done: false }), 'Une erreur est survenue.', 0],
] as const)('a driver whom a ride has led home hears that the photo was %s', async (_, send, said, times) => {
  const page = new Page('ImageDisplayer', { displayType: 'CNI', verified: false });
  const show = vi.fn();
  const sending = sendPhoto(page, new Blob(['photo']), 'cni', send as never, show);
  page.end(undefined);
  await sending;
  await phone.tick(0);
  expect([messages.current?.text, show.mock.calls.length]).toEqual([said, times]);
});

test('a photo that arrives after a sign-out is not kept on the phone', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const show = vi.fn();
  const send = async () => {
    await session.end();
    return { Done: true };
  };
  await sendPhoto(new Page('ImageDisplayer', { displayType: 'CNI', verified: false }), new Blob(), 'cni', send, show);
  expect(show).not.toHaveBeenCalled();
});

const refused = () => Promise.reject(new HttpFailure('POST /me/avatar', 400, { message: 'La photo est floue.' }));
const notKept = async () => ({ Done: false });
test.each([
  ['fr', refused, 'La photo est floue.'],
  ['fr', notKept, 'Une erreur est survenue.'],
  ['en', refused, 'The photo is blurred.'],
  ['en', notKept, 'An error occurred.'],
] as const)('a refusal in %s by %o', async (language, send, said) => {
  translation.use(language, language === 'en' ? english : {});
  const asked = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json({ translatedText: 'The photo is blurred.' }));
  const page = new Page('ImageDisplayer', { displayType: 'PROFIL', verified: false });
  const show = vi.fn();
  await sendPhoto(page, new Blob(['photo']), 'avatar', send as never, show);
  await vi.waitFor(() => expect(messages.current?.text).toBe(said));
  expect(show).not.toHaveBeenCalled();
  // Nobody pays for a translation that is not read.
  expect(asked).toHaveBeenCalledTimes(said === 'The photo is blurred.' ? 1 : 0);
});
