import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { goHome, goToSignIn } from '../../flow/home';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { simulatePhone } from '../../phone/simulated';
import { AutoMoto, User } from '../../records/account';
import { session } from '../../services/session';
import { _ProfilAutoTabState } from './ProfilAutoTab.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const send = vi.spyOn(repository, 'chooseVehiculeVtc').mockResolvedValue();
const autos = [{ id: 1 }, { id: 2 }];
vi.stubGlobal('fetch', async () => Response.json(autos));

test.each([
  ['a ride leads home', async () => goHome(), [[{ user: 7, autoId: 2 }]], "Choix du véhicule : c'est fait."],
  ['a sign-out ends it all', () => session.end().then(goToSignIn), [], undefined],
])('once the questions are answered, and %s before their page closes', async (_, interrupt, sent, said) => {
  send.mockClear();
  if (messages.current) messages.close(messages.current.id);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await autoMotoProvider.initData();
  void nav.restart('ProfilPage');
  void new _ProfilAutoTabState(nav.top!).choose(AutoMoto.fromJson(autos[1]!));
  expect(nav.top!.name).toBe('PreferencesUpdaterPage');
  nav.top!.outcome = Promise.resolve(true as never);
  await interrupt();
  await phone.tick(0);
  expect([send.mock.calls, messages.current?.text]).toEqual([sent, said]);
});
