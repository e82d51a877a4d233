import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { FeedBack } from '../../../records/ticket';
import { Answers } from './Answers';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const post = vi.spyOn(repository, 'sendResponseFeedback');
const read = vi.spyOn(repository, 'followFeedback');
const lost = new HttpFailure('/assistance');
const FAILED = "Erreur lors de l'envoi de la réponse.";

/** What the platform has. */
let said: string[];
const ticket = () => FeedBack.fromJson({ id: 1, responses: said.map(response => ({ owner: 'OWNER', response })) });
let page: Page<'FeedbackDetails'>;
let answers: Answers;
let id = 0;
const open = async () => {
  page = new Page('FeedbackDetails', { ticket: id });
  answers = new Answers(page);
  await phone.tick(1);
};
beforeEach(async () => {
  said = ['ok'];
  id++;
  await open();
  answers.recognise(ticket());
  if (messages.current) messages.close(messages.current.id);
  read.mockReset().mockImplementation(async () => ticket());
  post.mockReset().mockImplementation(async ({ response }) => {
    said.push(String(response));
  });
});
/** By the back key. */
const leave = async () => {
  page.back();
  page.end(undefined);
  await phone.tick(1);
};
const loseReply = () =>
  post.mockImplementationOnce(async ({ response }) => {
    said.push(String(response));
    throw lost;
  });
const send = (text: string) => {
  answers.type(text);
  return answers.send();
};

test('an answer of which only the reply was lost counts as sent', async () => {
  loseReply();
  await send('ok');
  expect([answers.text, messages.current]).toEqual(['', undefined]);
  expect(answers.sent).toHaveLength(1);
  answers.recognise(ticket());
  expect(answers.sent).toEqual([]);
});

test('a sent answer stays in view when the conversation was read before it arrived, and not for ever', async () => {
  const older = ticket();
  await send('Bonjour');
  answers.recognise(older);
  expect(answers.sent).toMatchObject([{ text: 'Bonjour' }]);
  // The platform may tell it in other words.
  answers.recognise(older);
  expect(answers.sent).toEqual([]);
});

test('one that has not arrived comes back before what was typed since', async () => {
  post.mockRejectedValueOnce(lost);
  const sending = send('ok');
  answers.type('Bonjour');
  await sending;
  expect([answers.text, messages.current?.text, answers.sent]).toEqual(['ok Bonjour', FAILED, []]);
  await answers.send();
  expect(said).toEqual(['ok', 'ok Bonjour']);
});

test.each([
  ['a ride has closed the page', () => page.end(undefined)],
  ['the phone has closed the app', () => {}],
])('what the platform does not have is there again once %s', async (_, close) => {
  post.mockRejectedValueOnce(lost);
  await send('Bonjour');
  answers.type('Bonjour, ma course');
  await phone.tick(1);
  close();
  await open();
  expect(answers.text).toBe('Bonjour, ma course');
  await answers.send();
  await phone.tick(1);
  await open();
  expect([said, answers.text]).toEqual([['ok', 'Bonjour, ma course'], '']);
});

test.each([
  ['Bonjour, encore moi', 'Bonjour'],
  ['', ''],
])('a driver who leaves “%s” in place of an answer that did not arrive finds “%s”', async (left, found) => {
  post.mockRejectedValueOnce(new HttpFailure('/assistance', 500));
  await send('Bonjour');
  answers.type(left);
  await leave();
  await open();
  expect(answers.text).toBe(found);
});

test('an answer that fails after its driver has left is there at each opening, and what was only typed is not', async () => {
  let fail: (error: HttpFailure) => void = () => {};
  post.mockReturnValueOnce(new Promise((_, failed) => (fail = failed)));
  const sending = send('Bonjour');
  answers.type('encore moi');
  await leave();
  fail(new HttpFailure('/assistance', 400));
  await sending;
  for (let opening = 0; opening < 3; opening++) {
    await open();
    expect(answers.text).toBe('Bonjour');
    answers.type('Bonjour, encore moi');
    await leave();
  }
});

test('what was on its way when the phone closed the app is there again', async () => {
  post.mockReturnValueOnce(new Promise(() => {}));
  void send('Bonjour');
  answers.type('encore moi');
  await phone.tick(1);
  await open();
  expect(answers.text).toBe('Bonjour encore moi');
});

test('what has arrived after all leaves the field of a page opened since, and nothing else does', async () => {
  loseReply();
  read.mockRejectedValueOnce(lost);
  await send('Bonjour');
  page.end(undefined);
  await open();
  expect(answers.text).toBe('Bonjour');
  answers.type('Bonjour encore moi');
  answers.recognise(ticket());
  await phone.tick(0);
  expect(answers.text).toBe('encore moi');
});

test('what was typed while the last one was on its way outlives the page, whenever that one arrives', async () => {
  let arrive = () => {};
  post.mockReturnValueOnce(new Promise(done => (arrive = done)));
  void send('Bonjour');
  answers.type('encore moi');
  await phone.tick(1);
  page.end(undefined);
  await open();
  arrive();
  await phone.tick(1);
  expect(answers.text).toBe('encore moi');
});

test('nobody says twice what arrived while the line was cut', async () => {
  loseReply();
  read.mockRejectedValueOnce(lost);
  await send('Bonjour');
  expect([answers.text, messages.current?.text]).toEqual(['Bonjour', FAILED]);
  answers.type('Bonjour, encore moi');
  answers.recognise(ticket());
  await phone.tick(0);
  await answers.send();
  expect(said).toEqual(['ok', 'Bonjour', ', encore moi']);
});

test('nor does anybody who has gone on writing before they know', async () => {
  loseReply();
  read.mockRejectedValueOnce(lost);
  await send('Bonjour');
  await send('Bonjour, encore moi');
  expect([said, answers.text, messages.current?.tone]).toEqual([['ok', 'Bonjour'], ', encore moi', 'warning']);
  await answers.send();
  expect(said).toEqual(['ok', 'Bonjour', ', encore moi']);
});

test('nothing is sent again as long as nobody knows what has arrived', async () => {
  post.mockRejectedValueOnce(new HttpFailure('/assistance', 502));
  read.mockRejectedValue(lost);
  await send('Bonjour');
  await answers.send();
  expect(post).toHaveBeenCalledTimes(1);
  expect(answers.text).toBe('Bonjour');
});
