// Tests what a driver sees while a large photo is read, and what they hear when the platform refuses one.
import { afterEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { english } from '../lib/english';
import { translation } from '../lib/translation';
import { photos } from '../phone/photos';
import { simulatePhone } from '../phone/simulated';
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
  expect(await sendPhoto(page, new Blob(['photo']), 'avatar', send as never)).toBe(false);
  await vi.waitFor(() => expect(messages.current?.text).toBe(said));
  // Nobody pays for a translation that is not read.
  expect(asked).toHaveBeenCalledTimes(said === 'The photo is blurred.' ? 1 : 0);
});
