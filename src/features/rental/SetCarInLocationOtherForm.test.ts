import { afterEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { Page } from '../../flow/page';
import { english } from '../../lib/english';
import { translation } from '../../lib/translation';
import { simulatePhone } from '../../phone/simulated';
import { AutoMoto } from '../../records/account';
import { _SetCarInLocationOtherFormState } from './SetCarInLocationOtherForm.state';

const phone = simulatePhone();
afterEach(() => translation.use('fr', {}));

async function open(id: number) {
  const page = new Page('SetCarInLocationOtherForm', { auto: AutoMoto.fromJson({ id }) });
  const form = new _SetCarInLocationOtherFormState(page);
  await phone.tick(1);
  return { page, form };
}

test('a half-written offer waits for its own vehicle, in whatever language the app starts next', async () => {
  const { page, form } = await open(1);
  const { compagnieAssurance, boite, prix } = form;
  compagnieAssurance.type('Nsia');
  boite.type('MANUELLE');
  prix.type('15000');
  await phone.tick(1);
  page.end(undefined);
  translation.use('en', english);
  const reopen = async (id: number) => {
    const { compagnieAssurance, boite, prix } = (await open(id)).form;
    return [compagnieAssurance.text, boite.text, prix.text];
  };
  expect(await reopen(1)).toEqual(['Nsia', 'MANUAL', '15000']);
  expect(await reopen(2)).toEqual(['', 'AUTOMATIC', '']);
});

test.each([
  ['taken', () => Promise.resolve(), 'Votre demande est transmise avec succès.'],
  ['refused', () => Promise.reject(new Error('no')), 'Une erreur est survenue.'],
])('an owner whom a ride has led home hears that the offer was %s', async (_, reply, said) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(repository, 'putCarInLocationOther').mockImplementation(reply);
  const { page, form } = await open(3);
  form.compagnieAssurance.type('Nsia');
  form.go();
  form.prix.type('15000');
  form.prixHorsVille.type('20000');
  form.go();
  page.end(undefined);
  await phone.tick(0);
  expect(messages.current?.text).toBe(said);
});
