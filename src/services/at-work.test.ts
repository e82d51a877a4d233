// Tests for how long the phone is to keep the app alive: online, on a ride, and not a moment after a sign-out.
import { observable, runInAction } from 'mobx';
import { expect, test } from 'vitest';
import { remembered } from '../data/store/remembered';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { DemandeCourse } from '../records/ride';
import { followWork, workWhile } from './at-work';

const phone = simulatePhone();

test('the phone keeps the app at work while the driver is online or on a ride', async () => {
  followWork();
  await phone.tick(0);
  expect(phone.work).toBeUndefined();

  await remembered.saveUserData(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await remembered.setOnlineStatus(true);
  await phone.tick(0);
  expect(phone.work).toEqual(['Service de courses VTC', expect.stringMatching(/^En attente de courses\.\.\. \d/)]);

  await remembered.saveCurrentRide(DemandeCourse.fromJson({ id: 12, statut: 'ENCOURS' }));
  await remembered.setOnlineStatus(false);
  await phone.tick(0);
  expect(phone.work).toEqual(['Votre position en temps réel', '']);

  await remembered.saveCurrentRide(undefined);
  await phone.tick(0);
  expect(phone.work).toBeUndefined();

  await remembered.setOnlineStatus(true);
  await phone.tick(0);
  expect(phone.work).toBeDefined();
  await remembered.logOutUser();
  await phone.tick(0);
  expect(phone.work).toBeUndefined();
});

test('a school run keeps a driver at work who is offline, from its start to its end or until its page closes', async () => {
  await remembered.saveUserData(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const trip = observable({ statut: 'ATTENTE' });
  const page = new AbortController();
  const at = async (statut: string) => {
    runInAction(() => (trip.statut = statut));
    await phone.tick(0);
    return phone.work;
  };
  workWhile(() => trip.statut === 'ENCOURS', 'Votre position en temps réel', page.signal);
  expect(await at('ATTENTE')).toBeUndefined();
  expect(await at('ENCOURS')).toEqual(['Votre position en temps réel', '']);
  expect(await at('TERMINEE')).toBeUndefined();
  expect(await at('ENCOURS')).toBeDefined();
  page.abort();
  await phone.tick(0);
  expect(phone.work).toBeUndefined();
});
