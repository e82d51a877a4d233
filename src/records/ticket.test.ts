import { expect, test } from 'vitest';
import { FeedBack } from './ticket';

test('the conversation of a ticket is kept as it came', () => {
  const responses = [{ message: 'Bonjour' }, null];
  const ticket = FeedBack.fromJson({ id: 12, responses, dateHeure: '2024-05-02T23:30:00Z' });
  expect(FeedBack.toJson(ticket)).toMatchObject({
    id: 12,
    responses,
    dateHeure: '2024-05-02T23:30:00.000Z',
    link: null,
  });
  expect(() => FeedBack.fromJson({ responses: 'Bonjour' })).toThrow('FeedBack.responses: expected a list');
});
