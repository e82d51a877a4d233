import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { _SupportTicketState } from './SupportTicket.state';

simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

test('a ticket has its own picture, also after one with the same words whose reply was lost', async () => {
  const send = vi.spyOn(repository, 'sendFeedback').mockRejectedValue(new HttpFailure('POST /x'));
  for (const screen of ['map', 'wallet']) {
    const state = new _SupportTicketState(new Page('SupportTicket', { picture: new Blob([screen]) }));
    state.description.type('Rien ne bouge');
    await state.send();
  }
  expect(await (send.mock.lastCall![0].get('image') as File).text()).toBe('wallet[]');
});
