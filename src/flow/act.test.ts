import { expect, test, vi } from 'vitest';
import { simulatePhone } from '../phone/simulated';
import { act } from './act';
import { Page } from './page';

test('a second tap sends nothing, and shows again that the first one is being worked on', async () => {
  simulatePhone();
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
