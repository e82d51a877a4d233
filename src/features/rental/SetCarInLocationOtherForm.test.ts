import { afterEach, expect, test } from 'vitest';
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
