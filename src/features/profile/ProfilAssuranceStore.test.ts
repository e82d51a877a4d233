import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { ProfilAssuranceStore } from './ProfilAssuranceStore';

const phone = simulatePhone();

test('a driver whom a ride has led home hears that the insurance was not saved', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(repository, 'addAssuranceData').mockRejectedValue(new Error('no reply'));
  const page = new Page('ProfilPage', {});
  const store = new ProfilAssuranceStore(page);
  store.openForm();
  store.form!.assureur.type('NSIA');
  store.form!.assuredAt.type('01/01/2026');
  store.form!.assuranceEndAt.type('31/12/2026');
  void store.save();
  page.end(undefined);
  await phone.tick(0);
  expect(messages.current?.text).toBe('Une erreur est survenue.');
});
