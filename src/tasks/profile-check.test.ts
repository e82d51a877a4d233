import { expect, test, vi } from 'vitest';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { Page } from '../flow/page';
import { checkProfile } from './profile-check';

const phone = simulatePhone();

test('whoever goes back while their preferences are read is asked nothing later on', async () => {
  let answer = () => {};
  vi.spyOn(repository, 'fetchPrefs').mockReturnValue(new Promise(done => (answer = done)));
  const page = new Page('ProfilPage', {});
  const checked = checkProfile(page, { message: '' });
  await phone.tick(0);
  expect(page.dialogs.map(({ kind }) => kind)).toEqual(['wait']);
  page.layers.at(-1)!.back();
  answer();
  await phone.tick(0);
  expect(page.dialogs).toHaveLength(0);
  expect(await checked).toBe(false);
});
