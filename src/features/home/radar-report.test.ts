import { expect, it, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { reportRadar } from './radar-report';

const phone = simulatePhone();
const report = vi.spyOn(repository, 'reportRadar');
vi.spyOn(console, 'warn').mockReturnValue();
const refused = (status: number, message: string) => () =>
  report.mockRejectedValueOnce(new HttpFailure('POST /report-radar', status, { message }));

it.each<[string, () => unknown, string | undefined, string]>([
  ['is taken', () => report.mockResolvedValueOnce(), 'Radar signalé avec succès.', 'HomePage'],
  ['is known already', refused(409, 'Déjà signalé.'), 'Déjà signalé.', 'HomePage'],
  ['fails', refused(500, 'Stack trace'), 'Une erreur est survenue. Veuillez réessayer.', 'HomePage'],
  ['has no position', () => phone.permit('position', 'denied'), undefined, 'CountdownPage'],
])('a report that %s', async (_, prepare, told, end) => {
  phone.moveTo({ latitude: 6.4, longitude: 2.4 });
  prepare();
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  void nav.push('CountdownPage', { end: vi.fn(), close: vi.fn() });
  void reportRadar(nav.top as Page<'CountdownPage'>);
  await phone.tick(0);
  expect([messages.current?.text, nav.top?.name]).toEqual([told, 'CountdownPage']);
  await phone.tick(6000);
  expect(nav.top?.name).toBe(end);
});

it('a radar is where its driver stands, and not where the network first takes them to be', async () => {
  phone.permit('position', 'granted');
  phone.moveTo({ latitude: 6.43, longitude: 2.4, accuracy: 2000 });
  report.mockClear().mockResolvedValueOnce();
  void nav.push('CountdownPage', { end: vi.fn(), close: vi.fn() });
  void reportRadar(nav.top as Page<'CountdownPage'>);
  await phone.tick(1000);
  phone.moveTo({ latitude: 6.4, longitude: 2.4 });
  await phone.tick(6000);
  expect(report.mock.calls).toMatchObject([[{ latitude: 6.4 }]]);
});
