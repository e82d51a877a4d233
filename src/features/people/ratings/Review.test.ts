import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { Review } from './Review';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

const lost = new HttpFailure('POST /avis');
const open = (check: () => Promise<boolean>, post = () => Promise.resolve(), key = 'a') => {
  const page = new Page('DevelopmentPage', {});
  return { page, review: new Review(page, { key, check, post }) };
};

test('a check that has failed is asked again at the next tap on a star', async () => {
  const check = vi.fn(() => Promise.resolve(false)).mockRejectedValueOnce(lost);
  const { review } = open(check);
  await vi.waitFor(() => expect(review.isGiven.hasFailed).toBe(true));
  review.rate(2);
  await vi.waitFor(() => expect(review.isGiven.answer).toBe(false));
  review.rate(3);
  expect(check).toHaveBeenCalledTimes(2);
});

test('the driver hears of a failure after they have left, and finds their words again until they are sent', async () => {
  const check = () => Promise.resolve(false);
  const { page, review } = open(check, () => Promise.reject(lost), 'left');
  await phone.tick(1);
  review.rate(4);
  review.comment.type('Prudent');
  const failed = vi.fn();
  const sending = review.send({ failed });
  page.end(undefined);
  await sending;
  expect(failed).toHaveBeenCalledOnce();
  const reopen = async (key = 'left') => {
    const { review } = open(check, undefined, key);
    await phone.tick(1);
    return { review, written: [review.rating, review.comment.text] };
  };
  expect((await reopen('of somebody else')).written).toEqual([0, '']);
  const again = await reopen();
  expect(again.written).toEqual([4, 'Prudent']);
  await again.review.send({ failed });
  expect((await reopen()).written).toEqual([0, '']);
});

test('words that are no longer needed do not come back', async () => {
  const check = vi.fn(() => Promise.resolve(false));
  const write = async () => {
    const { review } = open(check, undefined, 'needless');
    await phone.tick(1);
    const before = review.comment.text;
    review.comment.type('Prudent');
    await phone.tick(1);
    return { review, before };
  };
  const first = await write();
  first.review.giveUp();
  await phone.tick(1);
  expect((await write()).before).toBe('');
  // It had arrived, and only the reply was lost with the app.
  check.mockResolvedValue(true);
  expect((await write()).before).toBe('');
});

test.each([
  ['cannot be asked', () => Promise.reject(lost)],
  ['has not answered yet', () => new Promise<boolean>(() => {})],
])('what was sent counts as given, also when the platform %s', async (_, answer) => {
  const check = vi.fn(() => Promise.resolve(false));
  const { review } = open(check);
  await vi.waitFor(() => expect(review.isGiven.answer).toBe(false));
  check.mockImplementation(answer);
  await review.send({ failed: () => {} });
  await vi.waitFor(() => expect(review.isGiven.answer).toBe(true));
});

test('the comment is asked for before the stars, and blanks are one', () => {
  const { review } = open(() => Promise.resolve(false));
  expect([review.isComplete(), messages.current?.text]).toEqual([false, 'Veuillez donner votre avis.']);
  review.comment.type(' ');
  expect([review.isComplete(), messages.current?.text]).toEqual([false, 'Veuillez attribuer une note.']);
  review.rate(1);
  expect(review.isComplete()).toBe(true);
});

test('a review that was given up after a long wait is not written again if it has arrived', async () => {
  const late = new HttpFailure('POST /avis', undefined, undefined, undefined, new DOMException('', 'TimeoutError'));
  const check = vi.fn(() => Promise.resolve(false));
  const post = vi.fn(() => Promise.resolve()).mockRejectedValueOnce(late);
  const { review } = open(check, post, 'late');
  const outcomes = { failed: vi.fn(), succeeded: vi.fn() };
  await review.send(outcomes);
  check.mockResolvedValue(true);
  await review.send(outcomes);
  expect([post, outcomes.failed, outcomes.succeeded].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
});
