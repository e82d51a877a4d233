import { afterEach, expect, test, vi } from 'vitest';
import {
  bindMarks,
  buildPriceCovoiturage,
  countdownText,
  couperTexteAvecTailleMax,
  dateStringText,
  dayHeader,
  departureText,
  differenceEnHeuresMinutesSecondes,
  encodeId,
  fcfa,
  formatDuration,
  formatTime,
  getPrice,
  realText,
  seatsText,
  shortName,
} from './formats';
import { Stamp } from './stamp';

const stamp = (text: string) => Stamp.parse(text)!;
afterEach(() => void vi.useRealTimers());

test.each([
  [formatTime(59), '00:00:59'],
  [formatTime(3909), '01:05:09'],
  [formatTime(360_000), '100:00:00'],
  [countdownText(299.6), '04:59'],
  [bindMarks('Réglages > Kavindo : « oui » ?'), 'Réglages\xa0> Kavindo\xa0: «\xa0oui\xa0»\xa0?'],
  [[0, 1, 2].map(seatsText).join(), '0 siège,1 siège,2 sièges'],
  [formatDuration(3_909_999), '01 : 05 : 09 '],
  [differenceEnHeuresMinutesSecondes(stamp('2025-03-04T23:59:59.900'), stamp('2025-03-06T01:00:00.800')), '25:00:00'],
  // One moment is written in UTC, the other as the phone's clock shows it.
  [differenceEnHeuresMinutesSecondes(stamp('2025-03-04T11:00:00Z'), stamp('2025-03-04T12:00:05')), '00:00:05'],
  // The platform writes UTC; a driver who read that would come an hour early.
  [departureText(true, stamp('2025-03-04T05:58:00Z')), 'Planifiée 04/03/2025 à 06:58'],
  [departureText(true, stamp('2025-03-04T05:58:00')), 'Planifiée 04/03/2025 à 05:58'],
  [getPrice({ latitude: 0, longitude: 6 }, { latitude: 0, longitude: 6.1886 }), '500f'],
  [getPrice({ latitude: 0, longitude: 6 }, { latitude: 0, longitude: 6.1887 }), '1000f'],
  [buildPriceCovoiturage(7, 7, 900, 1000), '900 fcfa'],
  [buildPriceCovoiturage(8, 7, 900, 1000), '1000 fcfa'],
  [fcfa(581.6700000000001), '581.67 fcfa'],
  [realText(1482), '1482.0'],
  [realText(-17.82), '-17.82'],
  [couperTexteAvecTailleMax('Ayaba 🛵 Zem', 7), 'Ayaba '],
  [encodeId(42), 'NDI'],
])('%s', (written, expected) => {
  expect(written).toBe(expected);
});

test('a day is named by the phone’s own calendar', () => {
  // Past midnight in Benin.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2025-03-04T23:30:00Z') });
  const days = ['2025-03-04T23:59:00', '2025-03-05T23:59:00', '2025-03-06', '2025-03-07'];
  expect(days.map(day => dateStringText(stamp(day)))).toEqual(['04/03/2025', "Aujourd'hui", 'Demain', '07/03/2025']);
  expect(days.map(day => dayHeader(stamp(day)))).toEqual(['4/03/2025', "Aujourd'hui", 'Demain', '7/03/2025']);
});

test.each([
  [shortName('Afi', 'Dossou'), 'Afi  D.'],
  [shortName('Afi', ''), 'Afi'],
  [shortName('Afi\n\r\nSika\n', 'Dossou'), 'Afi Sika   D.'],
  [shortName('Afi', 'dossou', { between: ' ', isCapital: true }), 'Afi D.'],
  [shortName('Merveille', 'kiki', { between: ' ', longest: 7 }), 'Merveil k.'],
])('a person is written "%s"', (written, expected) => {
  expect(written).toBe(expected);
});
