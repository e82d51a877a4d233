import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { Parrainage } from '../../records/money';
import { _ParainageHomeState, memberName } from './ParainageHome.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockImplementation(() => {});

test.each([
  ['Marie-Antoinette', 'Dossou', 'Marie-Antoin D.'],
  ['Afi', undefined, 'Afi'],
  [undefined, 'Dossou', 'Membre'],
])('the member %s %s is called %s', (firstname, lastname, name) => {
  expect(memberName({ firstname, lastname })).toBe(name);
});

test('a reward that the platform leaves out is no number', async () => {
  const headers = { 'Content-Type': 'application/json' };
  const fetch = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => new Response('{"parrain":500}', { headers }));
  const { gift } = new _ParainageHomeState(new Page('ParainageHome', {}));
  await phone.tick(0);
  expect([gift.answer, gift.hasFailed]).toEqual([undefined, true]);
  fetch.mockRestore();
});

test('an invitation names only an active code, and the rewards are asked for until they come', async () => {
  const parrainage = vi.spyOn(repository, 'getParrainCode').mockResolvedValue(Parrainage.fromJson({ code: 'ABC' }));
  const gift = vi.spyOn(repository, 'getParrainageGift').mockRejectedValueOnce(new Error());
  gift.mockResolvedValue({ parrain: 500, membre: 250 });
  const state = new _ParainageHomeState(new Page('ParainageHome', {}));
  await phone.tick(0);
  state.share();
  expect([state.gift.answer, phone.shared[0]?.includes('ABC')]).toEqual([undefined, false]);

  parrainage.mockResolvedValue(Parrainage.fromJson({ code: 'ABC', actif: true }));
  phone.canShare = false;
  await state.parrainage.load();
  await phone.tick(10_000);
  expect(state.gift.answer).toEqual({ parrain: 500, membre: 250 });
  state.share();
  await phone.tick(0);
  expect(phone.copied[0]).toContain('*Utilise mon code* : ABC \n\n');
  expect(messages.current?.text).toBe('Texte copié. Collez-le dans un message.');
});

test('a driver who comes back on a bad line still has their code in view', async () => {
  const parrainage = vi.spyOn(repository, 'getParrainCode').mockResolvedValue(Parrainage.fromJson({ code: 'ABC' }));
  void nav.restart('ParainageHome');
  const state = new _ParainageHomeState(nav.top!);
  void nav.push('AlertFraud');
  await phone.tick(0);
  parrainage.mockRejectedValueOnce(new HttpFailure('GET /parrain/code'));
  nav.back();
  await phone.tick(0);
  expect(state.parrainage).toMatchObject({ isOutdated: true, answer: { code: 'ABC' } });
});
