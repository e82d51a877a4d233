import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { _ActivationCardsState } from './ActivationCards.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

test.each([
  ['sent', () => Promise.resolve(), "Demande d'activation envoyée avec succès."],
  ['not sent', () => Promise.reject(new Error('no reply')), 'Une erreur est survenue. Veuillez réessayer.'],
])('a driver who has a ride by then hears that the request for school transport was %s', async (_, reply, said) => {
  vi.spyOn(repository, 'kidwayDemandeActivation').mockImplementation(reply);
  const page = new Page('HomeWithoutCourse', {});
  void new _ActivationCardsState(page).activateSchoolTransport();
  page.end(undefined);
  await phone.tick(0);
  expect(messages.current?.text).toBe(said);
});
