// Tests what a driver sees while a large photo is read, and what they hear when the platform refuses one.
import { afterEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { english } from '../lib/english';
import { translation } from '../lib/translation';
import { photos } from '../phone/photos';
import { simulatePhone } from '../phone/simulated';
import { messages, showMessage } from '../flow/messages';
import { nav } from '../flow/navigator';
import { Page } from '../flow/page';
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
  // They have chosen one.
  expect(messages.current?.text).toMatch(/^Cette photo ne peut pas être lue\./);
});

const page = () => new Page('ImageDisplayer', { displayType: 'CNI', verified: false });
const taken = async () => ({ Done: true });
const notKept = async () => ({ Done: false });
const refused = () => Promise.reject(new HttpFailure('POST /me/cni', 400, { message: 'La photo est floue.' }));

test.each([
  [taken, "Nouvelle photo : c'est fait.", 1],
  [notKept, "Nouvelle photo : ce n'est pas fait. Veuillez recommencer.", 0],
])('the photo of a driver whom a ride has led home: %o', async (send, said, times) => {
  vi.spyOn(repository, 'updateCNIImage').mockImplementation(send);
  const [left, show] = [page(), vi.fn()];
  const sending = sendPhoto(left, 'CNI', new Blob(['photo']), show);
  left.end(undefined);
  await sending;
  expect([messages.current?.text, show.mock.calls.length]).toEqual([said, times]);
});

test('a photo goes out itself, also after one whose reply was lost', async () => {
  const lost = new HttpFailure('POST /auto_moto_second/add_picture');
  const send = vi.spyOn(repository, 'addAutoPicture').mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  send.mockImplementation(taken);
  for (const words of ['first', 'second']) await sendPhoto(page(), 3, new Blob([words]), vi.fn());
  const forms = send.mock.calls.map(async ([form]) => [await (form.get('file') as File).text(), form.get('autoId')]);
  expect((await Promise.all(forms)).at(-1)).toEqual(['second', '3']);
});

test('a better photo goes out, too, while the first one of a page that has closed is still on its way', async () => {
  const sent: Promise<string>[] = [];
  let answer = () => {};
  vi.spyOn(repository, 'updateCNIImage').mockImplementation(form => {
    sent.push((form.get('cni') as File).text());
    return sent.length > 1 ? taken() : new Promise(done => (answer = () => done({ Done: true })));
  });
  const left = page();
  void sendPhoto(left, 'CNI', new Blob(['first']), vi.fn());
  left.end(undefined);
  const better = sendPhoto(page(), 'CNI', new Blob(['better']), vi.fn());
  await phone.tick(0);
  answer();
  await better;
  expect(await Promise.all(sent)).toEqual(['first', 'better']);
});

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
  vi.spyOn(repository, 'updateCNIImage').mockImplementation(send);
  const show = vi.fn();
  await sendPhoto(page(), 'CNI', new Blob(['photo']), show);
  await vi.waitFor(() => expect(messages.current?.text).toBe(said));
  expect(show).not.toHaveBeenCalled();
  // Nobody pays for a translation that is not read.
  expect(asked).toHaveBeenCalledTimes(said === 'The photo is blurred.' ? 1 : 0);
});
