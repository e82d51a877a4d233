import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { ProfilAssuranceStore } from './ProfilAssuranceStore';

const phone = simulatePhone();

test('a driver whom a ride has led home hears that the insurance was not saved, and finds it there', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  let fail = (_error: unknown) => {};
  vi.spyOn(repository, 'addAssuranceData').mockReturnValue(new Promise((_, failed) => (fail = failed)));
  const page = new Page('ProfilPage', {});
  const store = new ProfilAssuranceStore(page);
  store.openForm();
  await phone.tick(1);
  store.form!.assureur.type('NSIA');
  store.form!.assuredAt.type('01/01/2026');
  store.form!.assuranceEndAt.type('31/12/2026');
  void store.save();
  await phone.tick(1);
  page.end(undefined);
  fail(new HttpFailure('POST /auto_moto/add_assurance-info', 400, { message: 'Le contrat est inconnu.' }));
  await phone.tick(1);
  expect(messages.current?.text).toBe('Mise à jour de votre assurance : Le contrat est inconnu.');
  const next = new ProfilAssuranceStore(new Page('ProfilPage', {}));
  next.openForm();
  await phone.tick(1);
  expect([next.form!.assureur.text, next.form!.assuranceEndAt.text]).toEqual(['Nsia', '31/12/2026']);
  next.closeForm();
});
