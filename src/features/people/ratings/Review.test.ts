import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { onlyReview, Review } from './Review';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const check = vi.spyOn(repository, 'checkAvisPosted');
const post = vi.spyOn(repository, 'postAvis');

const lost = new HttpFailure('POST /avis');
/** Of another trip each time, unless it is given. */
let trip = 0;
async function open(about = ++trip) {
  const page = new Page('DevelopmentPage', {});
  const review = new Review(page, { as: 'traveller', about, idReceiver: 2 });
  await phone.tick(1);
  return { page, review, written: [review.rating, review.comment.text] };
}

test('a check that has failed is asked again at the next tap on a star', async () => {
  check.mockReset().mockResolvedValue(false).mockRejectedValueOnce(lost);
  const { review } = await open();
  expect(review.isGiven.hasFailed).toBe(true);
  review.rate(2);
  await vi.waitFor(() => expect(review.isGiven.answer).toBe(false));
  review.rate(3);
  expect(check).toHaveBeenCalledTimes(2);
});

test('a driver who has left finds their words again until the platform has them', async () => {
  check.mockResolvedValue(false);
  post.mockRejectedValueOnce(lost).mockResolvedValue();
  const { page, review } = await open();
  review.rate(4);
  review.comment.type('Prudent');
  const sending = review.send({ failed: vi.fn() });
  page.end(undefined);
  await sending;
  expect(messages.current?.text).toMatch(/^Votre avis : /);
  expect((await open(trip + 1)).written).toEqual([0, '']);
  const again = await open(trip);
  expect(again.written).toEqual([4, 'Prudent']);
  await again.review.send({ failed: vi.fn() });
  expect((await open(trip)).written).toEqual([0, '']);
});

test.each([
  ['has seen that they did not arrive finds them again', true, 'Prudent'],
  ['has only typed them does not', false, ''],
])('whoever leaves the page of a review with its words and %s', async (_, isSent, found) => {
  check.mockResolvedValue(false);
  trip++;
  const visit = async (write?: (review: Review) => unknown) => {
    const page = new Page('TrajetNotePassager', { data: {}, notification: '' });
    const review = onlyReview(page, { as: 'traveller', about: trip, idReceiver: 2 });
    await phone.tick(1);
    await write?.(review);
    const { text } = review.comment;
    page.back();
    page.end(undefined);
    await phone.tick(1);
    return text;
  };
  await visit(async review => {
    review.rate(4);
    review.comment.type('Prudent');
    if (!isSent) return;
    post.mockRejectedValueOnce(lost);
    await review.send({ failed: vi.fn() });
  });
  // However often they only look.
  expect([await visit(), await visit()]).toEqual([found, found]);
  await visit(review => review.comment.type(''));
  expect(await visit()).toBe('');
});

test('words that are no longer needed do not come back', async () => {
  check.mockResolvedValue(false);
  const write = async (about?: number) => {
    const { review, written } = await open(about);
    review.comment.type('Prudent');
    await phone.tick(1);
    return { review, before: written[1] };
  };
  const first = await write();
  first.review.giveUp();
  await phone.tick(1);
  expect((await write(trip)).before).toBe('');
  // It had arrived, and only the reply was lost with the app.
  check.mockResolvedValue(true);
  expect((await write(trip)).before).toBe('');
});

test('what was sent counts as given, whatever an earlier check says later', async () => {
  check.mockResolvedValue(false);
  post.mockResolvedValue();
  const { review } = await open();
  let answer: (isGiven: boolean) => void = () => {};
  check.mockReturnValueOnce(new Promise(done => (answer = done)));
  review.check();
  await review.send({ failed: vi.fn() });
  answer(false);
  await phone.tick(1);
  expect(review.isGiven.answer).toBe(true);
});

test('a review that a check finds before its reply comes has arrived whole', async () => {
  check.mockResolvedValue(false);
  const { review } = await open();
  review.comment.type('Prudent');
  let answer = () => {};
  post.mockReturnValueOnce(new Promise(done => (answer = done)));
  const succeeded = vi.fn();
  const sending = review.send({ failed: vi.fn(), succeeded });
  check.mockResolvedValue(true);
  review.check();
  await phone.tick(1);
  answer();
  await sending;
  expect([succeeded.mock.calls.length, review.comment.text]).toEqual([1, '']);
});

test('the comment is asked for before the stars, and blanks are one', async () => {
  const { review } = await open();
  expect([review.isComplete(), messages.current?.text]).toEqual([false, 'Veuillez donner votre avis.']);
  review.comment.type(' ');
  expect([review.isComplete(), messages.current?.text]).toEqual([false, 'Veuillez attribuer une note.']);
  review.rate(1);
  expect(review.isComplete()).toBe(true);
});
