import { expect, test, vi } from 'vitest';
import { AccountValidation, AutoMoto, OverlayPermissionModel, Permis, User } from './account';

const given = (record: object) => Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null));

test('an empty account has its flags down and its places at 0, and nothing else', () => {
  const written = User.toJson(User.fromJson({}));
  const texts = 'userAvatarExt userCniExt uid ville boitePostal profileImage taxi_type'.split(' ');
  const places = 'longitude latitude lngWorkPlace latWorkPlace'.split(' ');
  const flags = 'email telephone autoMoto cni permis assurance picture'.split(' ').map(name => `${name}Verified`);
  expect(given(written)).toEqual({
    ...Object.fromEntries(texts.map(name => [name, ''])),
    ...Object.fromEntries(places.map(name => [name, 0])),
    ...Object.fromEntries([...flags, 'userValidated', 'deleteByUser'].map(name => [name, false])),
  });
});

test('a stored account comes back the same, with the time at which its position was read', () => {
  vi.useFakeTimers({ now: new Date('2024-03-01T08:00:00Z') });
  const user = User.fromJson({ id: 7, position: { latitude: 6, conducteur: { id: 7 }, vehicule: { type: 'ZEM' } } });
  const stored = JSON.stringify(User.toJson(user));
  vi.setSystemTime(new Date('2024-03-02T08:00:00Z'));
  expect(User.fromJson(JSON.parse(stored))).toEqual(user);
  expect(user.position?.updatedAt.toIso()).toBe('2024-03-01T09:00:00.000');
  vi.useRealTimers();
});

test.each([
  [AccountValidation, {}, { profil: false, preference: false, vehicule: false, photo_cni: '', automoto_link: '' }],
  [AutoMoto, {}, { vehiculePicture: [], isVTC: false, aClimatisation: null, location: null }],
  [AutoMoto, { autoMotoAnneeMiseEnCirculation: 2019 }, { autoMotoAnneeMiseEnCirculation: '2019' }],
  [Permis, { assuredAt: '2024-03-01T00:00:00.000Z' }, { assuredAt: '2024-03-01T00:00:00.000Z', assuranceEndAt: null }],
  [OverlayPermissionModel, { sdkInt: '33', androidVersion: 14 }, { sdkInt: '33', androidVersion: 14, granted: null }],
])('$name reads %j', (record, json, written) => {
  expect(record.toJson(record.fromJson(json) as never)).toMatchObject(written);
});

test.each([
  [AutoMoto, { vehiculePicture: ['a', 3] }, 'AutoMoto.vehiculePicture[1]: expected a text'],
  [Permis, { assuredAt: '01/03/2024' }, 'Permis.assuredAt: expected a date-time'],
  [OverlayPermissionModel, { granted: 1 }, 'OverlayPermissionModel.granted: expected a truth value'],
  [User, { position: { conducteur: { id: '7' } } }, 'User.position.conducteur.id: expected a whole number'],
])('$name refuses %j', (record, json, message) => {
  expect(() => record.fromJson(json)).toThrow(message);
});
