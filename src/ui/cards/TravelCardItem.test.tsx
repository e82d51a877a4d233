import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { getDayPeriod } from '../../lib/day-period';
import { Stamp } from '../../lib/stamp';
import { TravelCardItem, TravelCardItemFull } from './TravelCardItem';

/** What stands before each place, and the place. */
const stops = (card: React.ReactElement) =>
  [...renderToStaticMarkup(card).matchAll(/<time>(.*?)<\/time><span>(.*?)<\/span>/g)].map(([, time, place]) =>
    [time!.replace(/<.*?>/g, ' ').trim(), place].join(' '),
  );

const places = { label: 'Trajet', departPlace: 'Cotonou', arriveePlace: 'Parakou' };

it.each([
  ['the hours of a UTC date as they are written', '2026-03-14T23:30:00Z', '2026-03-15T02:00:00Z', '23:30', '02:00 +1'],
  ['no mark across the end of a month', '2026-03-31T23:00:00', '2026-04-01T02:00:00', '23:00', '02:00'],
  ['no mark on the same day', '2026-03-14T08:05:00', '2026-03-14T09:00:00', '08:05', '09:00'],
])('shows %s', (_, from, to, departure, arrival) => {
  const card = <TravelCardItem {...places} departDate={Stamp.parse(from)} arriveeDate={Stamp.parse(to)} />;
  expect(stops(card)).toEqual([`${departure} Cotonou`, `${arrival} Parakou`]);
});

it('shows the part of a longer trip between its ends, and nothing of a part that is not known whole', () => {
  const trip = {
    ...places,
    parentDateDepart: Stamp.of(2026, 3, 14, 13),
    parentDateArrive: Stamp.of(2026, 3, 15, 1),
  };
  const dates = [Stamp.of(2026, 3, 14, 15), Stamp.of(2026, 3, 14, 17)];
  expect(stops(<TravelCardItemFull {...trip} segmentPlaces={['Bohicon', 'Savè']} segmentDates={dates} />)).toEqual([
    '13:00 Cotonou',
    '15:00 Bohicon',
    '17:00 Savè',
    '01:00 +1 Parakou',
  ]);
  const half = <TravelCardItemFull {...trip} segmentPlaces={['Bohicon']} segmentDates={dates.slice(1)} />;
  expect(stops(half).slice(1, 3)).toEqual([' ', ' ']);
});

it('knows the part of the day by its first hour', () => {
  const starts = {
    0: 'night',
    5: 'night',
    6: 'morning',
    12: 'noon',
    16: 'noon',
    17: 'evening',
    20: 'evening',
    21: 'night',
  };
  for (const [hour, period] of Object.entries(starts)) expect(getDayPeriod(Stamp.of(2026, 3, 1, +hour))).toBe(period);
});
