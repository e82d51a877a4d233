// Tests what a push message does to the open app.
import { expect, test, vi } from 'vitest';
import { hearPlatform } from '../lib/platform-time';
import { clock } from '../phone/clock';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { session } from '../services/session';
import { followPushes } from './pushes';

/** What the document database tells of. */
const database = vi.hoisted(() => ({ tell: undefined as undefined | ((found: object[]) => void) }));
vi.mock('../data/documents/database', async original => ({
  ...(await original<object>()),
  liveQuery: () => ({
    listen(told: (found: object[]) => void) {
      database.tell ??= told;
      return () => {};
    },
  }),
}));

test('a radar is called out as it is reported, and not to a driver whose frozen app wakes up later', async () => {
  const phone = simulatePhone();
  // What each push brings up to date is not there.
  vi.spyOn(console, 'warn').mockReturnValue();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  followPushes();
  const radar = { data: { type_alert: 'notifcation', data: '{"secondTypeNotif":"radar_alert"}' } };
  phone.push({ ...radar, at: clock.now() });
  await phone.tick(1000);
  expect(phone.played).toEqual(['attention_radar']);
  for (const minutes of [60, 40, 5]) phone.push({ ...radar, at: clock.now() - minutes * 60_000 });
  await phone.tick(1000);
  expect(phone.played).toEqual(['attention_radar']);

  // Where there are no push messages, documents tell of them.
  await vi.waitFor(() => expect(database.tell).toBeDefined());
  // This phone's own clock is a day behind.
  const now = clock.now() + 86_400_000;
  hearPlatform(new Date(now).toUTCString(), clock.now());
  const document = (minutes: number) => ({
    id: `${minutes} minutes ago`,
    secondTypeNotif: 'radar_alert',
    date: new Date(now - minutes * 60_000),
  });
  const known = document(600);
  database.tell!([known]);
  database.tell!([document(0), document(40), document(60), known]);
  await phone.tick(1000);
  expect(phone.played).toEqual(['attention_radar', 'attention_radar']);
});
