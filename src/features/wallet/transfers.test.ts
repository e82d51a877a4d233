import { afterEach, expect, test, vi } from 'vitest';
import { Stamp } from '../../lib/stamp';
import { formatAmount, formatShortDate, formatStatus, getStatusColor } from './transfers';

afterEach(() => vi.useRealTimers());

test.each([
  ['PENDING', 'En attente', 'orange'],
  ['Succès', 'Succès', 'green'],
  ['success', 'Success', 'green'],
  ['en attente', 'En attente', 'orange'],
  ['Annulé', 'Annulé', 'red'],
  ['REJECTED', 'Rejected', 'grey'],
  ['x', 'X', 'grey'],
  [undefined, 'Inconnu', 'grey'],
])('the state %s reads "%s", in %s', (status, label, colour) => {
  expect([formatStatus(status), getStatusColor(status)]).toEqual([label, colour]);
});

test('the day counts whole periods of 24 hours', () => {
  // A Wednesday.
  const now = new Date(2026, 2, 11, 8);
  vi.useFakeTimers({ now });
  const hoursAgo = (hours: number) => formatShortDate(Stamp.local(now.getTime() - hours * 3_600_000).toIso());
  expect([9, 23.9, 24, 47, 48, 167, 168, -5, -72].map(hoursAgo)).toEqual([
    "Aujourd'hui",
    "Aujourd'hui",
    'Hier',
    'Hier',
    'Lundi',
    'Mercredi',
    '4 mars',
    "Aujourd'hui",
    'Samedi',
  ]);
  expect([formatShortDate(), formatShortDate('bientôt')]).toEqual(['', 'bientôt']);
});

test('thousands stand apart', () => {
  expect([undefined, 999, 1500, 1_234_567].map(formatAmount)).toEqual(['0', '999', '1 500', '1 234 567']);
});
