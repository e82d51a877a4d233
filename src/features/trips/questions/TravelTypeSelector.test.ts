import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { nav } from '../../../flow/navigator';
import { simulatePhone } from '../../../phone/simulated';
import { _TravelTypeSelectorState } from './TravelTypeSelector.state';
import { Wizard } from './Wizard';

const phone = simulatePhone();

test('whoever comes back from the wallet with the deposit paid is not asked for it again', async () => {
  const wallet = vi.spyOn(repository, 'checkTrajetWallet').mockResolvedValue({ wallet: false, trajetFound: true });
  void nav.restart('PublishTravel');
  const state = new _TravelTypeSelectorState(new Wizard(nav.top!));
  await phone.tick(0);
  state.choose('REGULIER');
  await phone.tick(6000);
  expect(nav.top!.name).toBe('Wallet');
  wallet.mockResolvedValue({ wallet: true, trajetFound: true });
  nav.close(nav.top!);
  await phone.tick(0);
  expect(state.isOpen('REGULIER')).toBe(true);
});
