import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { Alert } from '../../../records/trip';
import { _TrajetsState } from './Trajets.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

test.each([
  ['deleted', () => Promise.resolve(), 'Votre alerte est supprimée avec succès'],
  ['not deleted', () => Promise.reject(new Error('no')), 'Une erreur est survenue lors de la suppression.'],
])('a driver whom a ride has led home hears that the alert was %s', async (_, reply, said) => {
  vi.spyOn(repository, 'deleteAlert').mockImplementation(reply);
  const page = new Page('Trajets', {});
  void new _TrajetsState(page).deleteAlert(Alert.fromJson({ id: 3 }));
  page.end(undefined);
  await phone.tick(0);
  expect(messages.current?.text).toBe(said);
});
