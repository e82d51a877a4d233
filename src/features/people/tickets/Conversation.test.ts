import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { FeedBack } from '../../../records/ticket';
import { Answers } from './Answers';
import { Conversation } from './Conversation';

const phone = simulatePhone();
const ticket = (status: string, ...responses: string[]) => FeedBack.fromJson({ id: 1, status, responses });

test.each([
  ['of an open ticket ends after the last word of the support', 'open', 4, ['a', 'b']],
  ['of a settled one is asked for once, and stays as it was', 'resolved', 1, []],
])('the conversation %s', async (_, status, requests, shown) => {
  const answers = [ticket('open', 'a'), new HttpFailure('GET'), ticket('closed', 'a', 'b'), ticket('closed', 'late')];
  const ask = vi.spyOn(repository, 'followFeedback').mockReset();
  ask.mockImplementation(async () => {
    const answer = answers.shift()!;
    if (answer instanceof Error) throw answer;
    return answer;
  });
  const conversation = new Conversation(new Page('FeedbackDetails', { ticket: 1 }), ticket(status), new Answers(1));
  conversation.follow();
  for (let second = 0; second < 8; second++) await phone.tick(1000);
  expect(ask).toHaveBeenCalledTimes(requests);
  expect(conversation.responseSub.responses ?? []).toEqual(shown);
});
