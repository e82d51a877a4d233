import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { _SupportTicketState } from './SupportTicket.state';

test.each([
  ['sent', () => Promise.resolve(), 'Feedback envoyé avec succès !'],
  ['not sent', () => Promise.reject(new Error('no reply')), 'Une erreur est survenue'],
])('a driver who has left is told that the ticket was %s', async (_, reply, said) => {
  const phone = simulatePhone();
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(repository, 'sendFeedback').mockImplementation(reply);
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  void nav.push('SupportTicket', { picture: new Blob() });
  const sending = new _SupportTicketState(nav.top as Page<'SupportTicket'>).send();
  nav.close(nav.top!);
  await sending;
  expect(messages.current?.text).toBe(said);
  await phone.tick(5000);
});
