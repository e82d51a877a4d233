import { expect, test, vi } from 'vitest';
import { simulatePhone } from '../phone/simulated';
import { OfferData } from '../records/offer';
import { DemandeCourse } from '../records/ride';
import { act, isActing } from './act';
import { messages, showMessage, showMessageThen } from './messages';
import { nav } from './navigator';
import { Page } from './page';

const phone = simulatePhone();

test('a second tap sends nothing, and shows again that the first one is being worked on', async () => {
  const page = new Page('LandingPage', {});
  let answer: (value: number) => void = () => {};
  const call = vi.fn(() => new Promise<number>(done => (answer = done)));
  const first = act(page, 'send', call);
  page.layers[0]!.back();
  expect(page.dialogs).toHaveLength(0);
  expect(await act(page, 'send', call)).toBeUndefined();
  expect(page.dialogs).toHaveLength(1);
  answer(7);
  expect(await first).toEqual({ answer: 7 });
  expect(page.dialogs).toHaveLength(0);
  expect(call).toHaveBeenCalledOnce();
});

test('what was to open something is given up by the back key, and can be tried anew', async () => {
  const page = new Page('LandingPage', {});
  const failed = vi.fn();
  const call = vi.fn(() => new Promise(() => {}));
  const first = act(page, 'open', call, { givesUp: true, failed });
  page.layers[0]!.back();
  expect(await first).toBeUndefined();
  expect([page.dialogs.length, failed.mock.calls]).toEqual([0, []]);
  void act(page, 'open', call);
  expect(call).toHaveBeenCalledTimes(2);
});

test('a ride that closes the page gives it up, too, and what has opened by then stays', async () => {
  const page = new Page('LandingPage', {});
  const signals: AbortSignal[] = [];
  const open = (work: Promise<void>) => {
    const call = (signal: AbortSignal) => (signals.push(signal), work);
    return act(page, `open ${signals.length}`, call, { givesUp: true });
  };
  await open(Promise.resolve());
  void open(new Promise(() => {}));
  page.end(undefined);
  await open(Promise.resolve());
  expect(signals.map(({ aborted }) => aborted)).toEqual([false, true]);
});

test('the next ride gives it up, and its offer does not yet', async () => {
  void nav.restart('Wallet');
  const page = nav.top!;
  const opened = act(page, 'open', () => new Promise(() => {}), { givesUp: true });
  void nav.push('ShowCourseAppLaunch', OfferData.fromJson({ docId: 'a', courseId: 2, courseInfo: {} }));
  expect(isActing(page, 'open')).toBe(true);
  void nav.replace(nav.top!, 'DetailsCourses', { travelRequest: DemandeCourse.fromJson({ id: 2 }) });
  expect(await opened).toBeUndefined();
  expect(await act(page, 'open', async () => 'too late', { givesUp: true })).toBeUndefined();
});

test('a new attempt takes away what was wrong with the last one, and leaves a success alone', async () => {
  const page = new Page('LandingPage', {});
  void showMessage('Identifiants incorrects.', 'error');
  await act(page, 'again', async () => undefined);
  expect(messages.current).toBeUndefined();
  void showMessage('Envoyé', 'success');
  await act(page, 'again', async () => undefined);
  expect(messages.current?.text).toBe('Envoyé');
});

test('two taps that bring the same message lead on once', async () => {
  const next = vi.fn();
  showMessageThen('Solde insuffisant', 'error', next);
  await phone.tick(1000);
  showMessageThen('Solde insuffisant', 'error', next);
  await phone.tick(4000);
  expect(next).toHaveBeenCalledOnce();
});
