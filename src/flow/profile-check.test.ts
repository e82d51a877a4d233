import { expect, test, vi } from 'vitest';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { Preferences, User } from '../records/account';
import { session } from '../services/session';
import { nav } from './navigator';
import { checkProfile } from './profile-check';

simulatePhone();
const whole = {
  id: 7,
  tokenSalt: 'secret',
  firstname: 'Koffi',
  lastname: 'Dossou',
  email: 'koffi@exemple.bj',
  tel: '0161000001',
  birthday: '1990-01-01',
  profession: 'Zem',
  adresse: 'Cotonou',
  latitude: 6.37,
  longitude: 2.42,
  userCniCode: 'cni',
  cniVerified: true,
};
const identity = "• Détails sur l'identité";
const document = "• Pièce d'identité";
const preferences = '• Choix des préférences';

test.each<[string, object, boolean, boolean, [string, string][]]>([
  ['nothing', {}, true, true, []],
  ['a place of living', { latitude: 0 }, true, true, [[identity, 'rejected']]],
  ['the platform’s word on the document', { cniVerified: false }, true, true, [[document, 'pending']]],
  ['that alone, where it does not count', { cniVerified: false }, true, false, []],
  [
    'everything',
    { email: '', userCniCode: null },
    false,
    true,
    [
      [identity, 'rejected'],
      [document, 'rejected'],
      [preferences, 'rejected'],
    ],
  ],
])('a driver lacks %s', async (_, user, hasPreferences, needsDocument, missing) => {
  await session.start(User.fromJson({ ...whole, ...user }));
  // On a phone on which the driver has only just signed in, they have still to come.
  vi.spyOn(repository, 'fetchUserPrefs').mockResolvedValue(undefined);
  vi.spyOn(repository, 'fetchPrefs').mockImplementation(async () => {
    if (hasPreferences) vi.spyOn(repository, 'fetchUserPrefs').mockResolvedValue(Preferences.fromJson({}));
  });
  void nav.restart('HomePage', { start: 'INSIDE' });
  const page = nav.top!;
  const checked = checkProfile(page, { message: 'Veuillez compléter', document: needsDocument });
  await vi.waitFor(() => expect(missing.length === 0 || page.dialogs.length === 1).toBe(true));
  const [question] = page.dialogs;
  if (question?.kind === 'question') {
    expect(question.items?.map(({ label, status }) => [label, status])).toEqual(missing);
    question.answer(true);
  }
  expect(await checked).toBe(missing.length === 0);
  expect(nav.top?.name).toBe(missing.length ? 'ProfilPage' : 'HomePage');
});
