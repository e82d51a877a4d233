import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { AccountValidation, User } from '../../records/account';
import { session } from '../../services/session';
import { _ImagesRequestPageState } from './ImagesRequestPage.state';

test('a new driver who comes back sees that their photos are verified, also without a push message', async () => {
  const phone = simulatePhone();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const all = (state: string) =>
    AccountValidation.fromJson({ photo_profil: state, photo_cni: state, photo_automoto: state });
  const read = vi.spyOn(repository, 'checkAccountValidate').mockResolvedValue(all('attente_validation'));
  void nav.restart('ImagesRequestPage');
  const state = new _ImagesRequestPageState(nav.top as Page<'ImagesRequestPage'>);
  await phone.tick(0);
  phone.setVisible(false);
  read.mockResolvedValue(all('valide'));
  phone.setVisible(true);
  await phone.tick(0);
  expect(state.isDone).toBe(true);
});
