import { afterEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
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

test('an offer that its owner has gone back from begins anew', async () => {
  const open = async () => {
    void nav.push('SetCarInLocationOtherForm', { auto: AutoMoto.fromJson({ id: 4 }) });
    const form = new _SetCarInLocationOtherFormState(nav.top as Page<'SetCarInLocationOtherForm'>);
    await phone.tick(1);
    return form;
  };
  void nav.restart('VehiculesDemandes');
  const form = await open();
  form.compagnieAssurance.type('Nsia');
  await phone.tick(1);
  form.back();
  expect((await open()).compagnieAssurance.text).toBe('');
});

test('a price that is typed with decimals goes out in whole francs', async () => {
  const offered = vi.spyOn(repository, 'putCarInLocationOther').mockReturnValue(new Promise(() => {}));
  const { form } = await open(3);
  form.currentStep = 2;
  for (const price of [form.prix, form.prixHorsVille]) for (const key of '15000,00') price.type(price.text + key);
  form.go();
  await phone.tick(0);
  const francs = { prixPublieJournalier: 15_000, prixPublieJournalierHorsVille: 15_000 };
  expect(offered.mock.calls).toMatchObject([[francs]]);
});
