// Tests what becomes of a change that the driver has not sent yet: a ride may come, or they give it up.
import { runInAction } from 'mobx';
import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { Page } from '../../flow/page';
import { getCountryByPhoneCode } from '../../lib/countries';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _ProfilPageState } from './ProfilPage.state';

const phone = simulatePhone();
const place = { latitude: 6.37, longitude: 2.39 };

async function open() {
  const page = new Page('ProfilPage', {});
  const state = new _ProfilPageState(page);
  state.open('identity');
  state.identity.openForm();
  await phone.tick(1);
  const { about, emergencyPhone } = state.identity.form!;
  return { page, state, about, emergencyPhone, written: () => [about.text, emergencyPhone.indicatif] };
}

test.each<[string, (opened: Awaited<ReturnType<typeof open>>) => unknown, string[]]>([
  ['is there again after a ride', () => {}, ['Prudent', '+228']],
  ['is gone when its driver has given it up', ({ state }) => state.close(), ['Ponctuel', '+229']],
  [
    'is gone once it was sent, also when the ride came first',
    ({ page, state }) => {
      void state.identity.submit();
      page.end(undefined);
    },
    ['Ponctuel', '+229'],
  ],
])('a changed identity %s', async (_, leave, found) => {
  vi.spyOn(repository, 'updateUser').mockResolvedValue(undefined);
  const user = User.fromJson({
    id: 7,
    lastname: 'Dossou',
    firstname: 'Kossi',
    email: 'kossi@exemple.bj',
    tel: '0161000001',
    birthday: '05/03/1990',
    profession: 'Conducteur',
    apropos: 'Ponctuel',
    adresse: 'Cotonou',
    ...place,
    workPlaceName: 'Cotonou',
    latWorkPlace: place.latitude,
    lngWorkPlace: place.longitude,
    personneUrgence: 'Sena',
    indicatifContactTel: '+229',
    contactUrgence: '0163000009',
  });
  runInAction(() => (session.user = user));
  const first = await open();
  first.about.type('Prudent');
  first.emergencyPhone.pick(getCountryByPhoneCode('228'));
  await phone.tick(1);
  leave(first);
  first.page.end(undefined);
  await phone.tick(1);
  const second = await open();
  expect(second.written()).toEqual(found);
  second.state.close();
  await phone.tick(1);
});

test('a form that is opened after a change on another phone does not undo it', async () => {
  const kept = { id: 7, tokenSalt: 'secret', firstname: 'Kossi', lastname: 'Dossou', contactUrgence: '0163000001' };
  await repository.saveUserData(User.fromJson(kept));
  await session.restore();
  const personne = { firstname: null, lastname: '', contactUrgence: '0163000009' };
  vi.stubGlobal('fetch', async () => Response.json({ user: {}, personne }));
  const { identity } = new _ProfilPageState(new Page('ProfilPage', {}));
  await phone.tick(1);
  identity.openForm();
  const { firstname, lastname, emergencyPhone } = identity.form!;
  expect([firstname.text, lastname.text, emergencyPhone.number.text]).toEqual(['Kossi', 'Dossou', '0163000009']);
});
