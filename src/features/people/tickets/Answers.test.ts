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
let page: Page;
let answers: Answers;
let id = 0;
beforeEach(() => {
  said = ['ok'];
  page = new Page('DevelopmentPage', {});
  answers = new Answers(++id);
  answers.recognise(ticket());
  if (messages.current) messages.close(messages.current.id);
  read.mockReset().mockImplementation(async () => ticket());
  post.mockReset().mockImplementation(async ({ response }) => {
    said.push(String(response));
    return ticket();
  });
});
const loseReply = () =>
  post.mockImplementationOnce(async ({ response }) => {
    said.push(String(response));
    throw lost;
  });
const send = (text: string) => {
  answers.type(text);
  return answers.send(page);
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

test('one that has not arrived comes back before what was typed since, and is there at the next opening', async () => {
  post.mockRejectedValueOnce(lost);
  const sending = send('ok');
  answers.type('Bonjour');
  await sending;
  expect([answers.text, messages.current?.text, answers.sent]).toEqual(['ok Bonjour', FAILED, []]);
  answers.leave();
  expect(answers.text).toBe('ok Bonjour');
  await answers.send(page);
  expect(said).toEqual(['ok', 'ok Bonjour']);
  answers.type('left');
  answers.leave();
  expect(answers.text).toBe('');
});

test('nobody says twice what arrived while the line was cut', async () => {
  loseReply();
  read.mockRejectedValueOnce(lost);
  await send('Bonjour');
  expect([answers.text, messages.current?.text]).toEqual(['Bonjour', FAILED]);
  answers.type('Bonjour, encore moi');
  answers.recognise(ticket());
  await phone.tick(0);
  await answers.send(page);
  expect(said).toEqual(['ok', 'Bonjour', ', encore moi']);
});

test('nor does anybody who has gone on writing before they know', async () => {
  loseReply();
  read.mockRejectedValueOnce(lost);
  await send('Bonjour');
  await send('Bonjour, encore moi');
  expect([said, answers.text, messages.current?.tone]).toEqual([['ok', 'Bonjour'], ', encore moi', 'warning']);
  await answers.send(page);
  expect(said).toEqual(['ok', 'Bonjour', ', encore moi']);
});

test('nothing is sent again as long as nobody knows what has arrived', async () => {
  loseReply();
  read.mockRejectedValue(lost);
  await send('Bonjour');
  await answers.send(page);
  expect(post).toHaveBeenCalledTimes(1);
  expect(answers.text).toBe('Bonjour');
});
