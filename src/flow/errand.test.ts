import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { keyOf } from '../services/errands/errands';
import { kind } from '../services/errands/kind';
import type { Kind } from '../services/errands/kind';
import { session } from '../services/session';
import { Entry } from './entry';
import { send } from './errand';
import { keepTyped } from './keep-typed';
import { messages, showMessage } from './messages';
import { Page } from './page';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const lost = new HttpFailure('POST /x');

let number = 0;
let page: Page;
let text: Entry;
beforeEach(() => {
  messages.close(messages.current?.id ?? 0);
  page = new Page('DevelopmentPage', {});
  text = new Entry();
});

/** The form of an errand whose first reply is lost, and of which nobody can tell for a while. */
async function open(row: Partial<Kind<string>> = {}) {
  const find = vi.fn(async () => true).mockRejectedValueOnce(lost);
  const call = vi.fn<(text: string) => Promise<void>>().mockResolvedValue().mockRejectedValueOnce(lost);
  const errand = kind<string>({ name: `test.${++number}`, call, find, thing: () => 'Le texte', ...row });
  keepTyped(page, keyOf(errand, ''), { text });
  const succeeded = vi.fn();
  const submit = () => send(page, errand, text.text, { succeeded });
  text.type('Bonjour');
  await phone.tick(1);
  await submit();
  return { call, succeeded, submit };
}
const CHANGED = "Le texte : c'est fait, mais sans vos derniers changements.";

test.each([
  ['as it was sent', 'Bonjour', 1, undefined],
  ['corrected since', 'Bonsoir', 0, CHANGED],
])('a form that stands %s when the platform turns out to have it', async (_, words, closes, said) => {
  const { succeeded } = await open();
  text.type(words);
  messages.clearError();
  await phone.tick(15_000);
  expect([succeeded.mock.calls.length, messages.current?.text, text.text]).toEqual([closes, said, words]);
});

test('what the driver sends instead is told as missing, and goes out with the next tap', async () => {
  const { call, succeeded, submit } = await open();
  text.type('Bonsoir');
  await submit();
  expect([call.mock.calls.map(([words]) => words), succeeded.mock.calls.length, messages.current?.text]).toEqual([
    ['Bonjour'],
    0,
    CHANGED,
  ]);
  await submit();
  expect([call.mock.lastCall?.[0], succeeded.mock.calls.length]).toEqual(['Bonsoir', 1]);
});

test.each([
  ['whose reply was lost', lost, "La plateforme n'a pas répondu la dernière fois"],
  [
    'that the platform has answered with an error of its own',
    new HttpFailure('POST /x', 503),
    'La plateforme a eu une panne',
  ],
])(
  'where no call can tell, an errand %s says at once that it may be done, and asks before the next',
  async (_, error, why) => {
    const errand = kind({ name: `test.${++number}`, call: () => Promise.reject(error), thing: () => 'Le retrait' });
    await send(page, errand, undefined);
    expect(messages.current?.text).toBe("Le retrait : c'est peut-être déjà fait. Vérifiez avant de recommencer.");
    // The server no longer knows the first sending.
    await phone.tick(200_000);
    void send(page, errand, undefined);
    expect(page.dialogs).toMatchObject([{ message: expect.stringContaining(why) }]);
  },
);

test('who is asked about a lost errand reads also what goes out instead of it', async () => {
  const call = () => Promise.reject(lost);
  const errand = kind({ name: `test.${++number}`, call, thing: (francs: number) => `Retrait de ${francs}` });
  await send(page, errand, 500);
  await phone.tick(200_000);
  void send(page, errand, 1000);
  expect(page.dialogs).toMatchObject([
    { title: 'Retrait de 500', message: expect.stringContaining('Retrait de 1000') },
  ]);
});

test('of two errands in doubt the question tells of the one that could be done twice', async () => {
  const call = (francs: number) => Promise.reject(francs === 500 ? lost : new HttpFailure('POST /x', 503));
  const errand = kind({ name: `test.${++number}`, call, thing: (francs: number) => `Retrait de ${francs}` });
  const asked: string[] = [];
  for (const francs of [500, 1000, 500]) {
    void send(page, errand, francs);
    const [question] = page.dialogs;
    if (question?.kind === 'question') {
      asked.push(`${question.title}. ${question.message}`);
      question.answer(true);
    }
    await phone.tick(200_000);
  }
  const lostFirst = expect.stringMatching(/^Retrait de 500\. La plateforme n'a pas répondu/);
  expect(asked).toEqual([lostFirst, lostFirst]);
});

test('whoever has left the form hears why the platform has refused it', async () => {
  const refusal = new HttpFailure('POST /x', 422, { message: 'Cette plaque est déjà enregistrée.' });
  const errand = kind({ name: `test.${++number}`, call: () => Promise.reject(refusal), thing: () => 'Le véhicule' });
  const sending = send(page, errand, undefined);
  page.end(undefined);
  await sending;
  expect(messages.current?.text).toBe('Le véhicule : Cette plaque est déjà enregistrée.');
});

test.each<[string, Partial<Kind>, () => void, string | undefined]>([
  ['hears that it is done', {}, () => {}, "Le retrait : c'est fait."],
  ['hears it in its own words', {}, () => void showMessage('Vous avez déjà répondu.'), 'Vous avez déjà répondu.'],
  ['is left alone where another try would do no harm', { mayRepeat: true }, () => {}, undefined],
])('a driver whose ride lies over the page %s', async (_, row, succeeded, said) => {
  page.covered = true;
  const errand = kind({ name: `test.${++number}`, call: async () => {}, thing: () => 'Le retrait', ...row });
  await send(page, errand, undefined, { succeeded });
  expect(messages.current?.text).toBe(said);
});

test.each([
  ['is on its way', false],
  ['is being told', true],
])('whoever signs out while the first form %s leaves no second one to the next driver', async (_, isAnswered) => {
  let answer = () => {};
  const call = vi.fn<(text: string) => Promise<void>>(() => new Promise(done => (answer = done)));
  const errand = kind({ name: `test.${++number}`, call, mayRepeat: true, thing: () => 'Le texte' });
  const succeeded = () => new Promise(() => {});
  // Ending takes a while.
  session.whenEnding(() => new Promise(done => setTimeout(done)));
  await session.start(User.fromJson({ id: 7, tokenSalt: 'a' }));
  for (const text of ['Bonjour', 'Bonsoir']) void send(new Page('DevelopmentPage', {}), errand, text, { succeeded });
  await phone.tick(0);
  if (isAnswered) answer();
  await phone.tick(0);
  await session.start(User.fromJson({ id: 8, tokenSalt: 'b' }));
  answer();
  await phone.tick(0);
  void send(page, errand, 'Salut');
  await phone.tick(0);
  expect(call.mock.calls.map(([text]) => text)).toEqual(['Bonjour', 'Salut']);
});
