import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { messages } from '../../../flow/messages';
import { simulatePhone } from '../../../phone/simulated';
import { tellReviewRefused } from './tell-review-refused';

simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

test.each([
  [409, 'Avis déjà posté.'],
  // It has been looked for by then.
  [500, 'Une erreur est survenue.'],
  [undefined, 'Une erreur est survenue.'],
])('nobody believes of a lost review that it was stored: %s', (status, text) => {
  void tellReviewRefused(new HttpFailure('POST /avis', status));
  expect(messages.current?.text).toBe(text);
});
