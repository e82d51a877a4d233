import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { CodePrompt } from './CodePrompt.state';

const phone = simulatePhone();

test('a corrected code goes out at once, and the late refusal of the old one is not told', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const closed = vi.fn();
  const prompt = new CodePrompt(new Page('HomePage', { start: 'INSIDE' }), closed);
  const asked: { accept: () => void; refuse: (error: Error) => void }[] = [];
  const check = vi
    .spyOn(repository, 'checkParrainCode')
    .mockImplementation(() => new Promise<void>((accept, refuse) => asked.push({ accept, refuse })));
  prompt.code.type('KOFI');
  void prompt.confirm();
  prompt.code.type('KOFFI');
  void prompt.confirm();
  await phone.tick(0);
  expect(check.mock.calls.map(([{ code }]) => code)).toEqual(['KOFI', 'KOFFI']);
  asked[0]!.refuse(new HttpFailure('POST /parrain/code', 404));
  await phone.tick(0);
  expect(messages.current).toBeUndefined();
  asked[1]!.accept();
  await phone.tick(0);
  expect(closed).toHaveBeenCalledOnce();
});

test('a code that is taken while a ride leads its driver away is not asked for again', async () => {
  let take = () => {};
  vi.spyOn(repository, 'checkParrainCode').mockReturnValue(new Promise(done => (take = done)));
  const closed = vi.fn();
  const page = new Page('HomePage', { start: 'INSIDE' });
  void new CodePrompt(page, closed).confirm();
  await phone.tick(0);
  page.end(undefined);
  take();
  await phone.tick(0);
  expect(closed).toHaveBeenCalledOnce();
});
