import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { _ModernVerificationStepState } from './ModernVerificationStep.state';

function open() {
  const phone = simulatePhone();
  const page = new Page('ResetPasswordStepsPage', { mode: 'SMS', telephone: '0161000001', indicatif: '+229' });
  const onAccepted = vi.fn();
  const state = new _ModernVerificationStepState(page, onAccepted);
  vi.spyOn(console, 'warn').mockReturnValue();
  // A real call would fail during the next test, and say so there.
  const verify = vi.spyOn(repository, 'verifyPasswordForgotten').mockReset().mockResolvedValue();
  return { phone, state, onAccepted, codes: () => verify.mock.calls.map(([{ code }]) => code), verify };
}

/** The boxes from the first one on. */
const typeAll = (state: _ModernVerificationStepState, code: string) =>
  [...code].map((digit, box) => state.type(box, digit)).at(-1);

test.each([
  { box: 3, text: '4', digits: '1234', next: 4 },
  { box: 3, text: 'x', digits: '123', next: 3 },
  { box: 3, text: '4567', digits: '1234', next: 4 },
  { box: 4, text: '5', digits: '1235', next: 4 },
  { box: 1, text: '', digits: '13', next: 1 },
])('after 123, "$text" in box $box gives $digits', ({ box, text, digits, next }) => {
  const { state } = open();
  expect(typeAll(state, '123')).toBe(3);
  expect(state.type(box, text)).toBe(next);
  expect(state.digits.join('')).toBe(digits);
});

test('a complete code goes out by itself, once, and again only when it was refused and is changed', async () => {
  const { phone, state, onAccepted, codes, verify } = open();
  verify.mockRejectedValueOnce(new HttpFailure('POST /verify-code', 400));
  typeAll(state, '1234');
  await phone.tick(1000);
  expect(codes()).toEqual([]);
  state.type(4, '5');
  await phone.tick(100);
  expect(codes()).toEqual(['12345']);
  expect(messages.current?.tone).toBe('error');

  let answer = () => {};
  verify.mockReturnValueOnce(new Promise<void>(done => (answer = done)));
  state.type(4, '6');
  await phone.tick(100);
  state.type(4, '7');
  await phone.tick(100);
  answer();
  await phone.tick(0);
  state.type(4, '8');
  await phone.tick(100);
  expect(codes()).toEqual(['12345', '12346']);
  expect(onAccepted).toHaveBeenCalledOnce();
  expect(messages.current).toBeUndefined();
});

test('a refused code is corrected digit by digit, and goes out once', async () => {
  const { phone, state, codes, verify } = open();
  verify.mockRejectedValueOnce(new HttpFailure('POST /verify-code', 400));
  typeAll(state, '92845');
  await phone.tick(100);
  state.type(0, '1');
  await phone.tick(1000);
  state.type(2, '3');
  await phone.tick(1500);
  expect(codes()).toEqual(['92845', '12345']);
});

test('a code that is corrected while the wrong one is on its way goes out once that is refused', async () => {
  const { phone, state, onAccepted, codes, verify } = open();
  let refuse = () => {};
  verify.mockReturnValueOnce(
    new Promise((_, fail) => (refuse = () => fail(new HttpFailure('POST /verify-code', 400)))),
  );
  typeAll(state, '12346');
  await phone.tick(100);
  state.type(4, '5');
  await phone.tick(100);
  expect(codes()).toEqual(['12346']);
  refuse();
  await phone.tick(0);
  expect(codes()).toEqual(['12346', '12345']);
  expect(onAccepted).toHaveBeenCalledOnce();
  expect(messages.current).toBeUndefined();
});

test('the time left is counted down to the last second', async () => {
  const { phone, state } = open();
  expect(state.timeLeft).toBe('05:00');
  await phone.tick(1000);
  expect(state.timeLeft).toBe('04:59');
  await phone.tick(298_000);
  expect(state.timeLeft).toBe('00:01');
  await phone.tick(1000);
  expect(state.secondsLeft).toBe(0);
});
