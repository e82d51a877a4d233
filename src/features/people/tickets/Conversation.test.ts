import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { FeedBack } from '../../../records/ticket';
import { Answers } from './Answers';
import { Conversation } from './Conversation';

const phone = simulatePhone();
const ticket = (status: string, ...said: string[]) =>
  FeedBack.fromJson({ id: 1, status, responses: said.map(response => ({ response })) });

test('the conversation ends with the last word of the support, or with what the driver says after it', async () => {
  const told = [
    ticket('open', 'a'),
    new HttpFailure('GET'),
    ticket('resolved', 'a', 'b'),
    ticket('resolved', 'a', 'b', 'c'),
  ];
  const ask = vi.spyOn(repository, 'followFeedback').mockImplementation(async () => {
    const answer = told.shift()!;
    if (answer instanceof Error) throw answer;
    return answer;
  });
  vi.spyOn(repository, 'sendResponseFeedback').mockResolvedValue();
  const page = new Page('FeedbackDetails', { ticket: 1 });
  const answers = new Answers(page);
  const conversation = new Conversation(page, ticket('open'), answers);
  conversation.follow();
  const wait = async () => {
    for (let second = 0; second < 8; second++) await phone.tick(1000);
    return [ask.mock.calls.length, conversation.responseSub];
  };
  expect(await wait()).toEqual([3, ticket('resolved', 'a', 'b')]);
  answers.type('c');
  await answers.send();
  expect(await wait()).toEqual([4, ticket('resolved', 'a', 'b', 'c')]);
});
