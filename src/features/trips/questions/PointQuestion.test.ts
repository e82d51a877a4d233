import { expect, test, vi } from 'vitest';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { position } from '../../../phone/position';
import { completeFix, simulatePhone } from '../../../phone/simulated';
import { _PointQuestionState } from './PointQuestion.state';
import { Wizard } from './Wizard';

test('where the browser alone asks for the position, a refusal is named, and a place that it finds is marked', async () => {
  simulatePhone().permit('position', 'unavailable');
  const question = new _PointQuestionState(new Wizard(new Page('PublishTravel', {})), 'depart');
  await question.markOwnPosition();
  expect(messages.current?.text).toBe('Veuillez accorder les permissions nécéssaires');

  vi.spyOn(position, 'current').mockResolvedValue(completeFix({ latitude: 6.37, longitude: 2.43 }));
  await question.markOwnPosition();
  expect(question.point.pin).toEqual({ latitude: 6.37, longitude: 2.43 });
});
