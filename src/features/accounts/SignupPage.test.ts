import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { _SignupPageState } from './SignupPage.state';

test('a corrected number is asked about at once, and the answer for the old one no longer counts', async () => {
  simulatePhone();
  const state = new _SignupPageState(new Page('SignupPage', {}));
  const answers: ((known: { exist: boolean }) => void)[] = [];
  vi.spyOn(repository, 'verifyUserExists').mockImplementation(() => new Promise(done => answers.push(done)));

  state.phone.number.type('0197000011');
  const first = state.submitPhone();
  state.phone.number.type('0197000012');
  const second = state.submitPhone();
  answers[0]!({ exist: false });
  await first;
  expect(state.currentStep).toBe(1);
  answers[1]!({ exist: false });
  await second;
  expect(state.currentStep).toBe(2);
});
