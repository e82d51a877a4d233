import { expect, test } from 'vitest';
import { questionsOf } from './order';

const open = { type: '', nature: '', hasEnds: false, wantToEdit: false, genre: undefined } as const;
const dates = (given: Partial<Parameters<typeof questionsOf>[0]>) =>
  questionsOf({ ...open, ...given })
    .filter(question => /Date|Time|Regular|Arrival/.test(question))
    .join(' ');

test('kind and nature decide when the days are asked for', () => {
  const arrival = 'ArrivalPointWidget ArrivalMeetingPointWidget';
  const once = `${arrival} DateDepartWidget DepartureTimeWidget`;
  const regular = 'RegularDepartureWidget';
  const both = `${regular} RegularReturnWidget ${arrival} DepartureTimeWidget`;
  expect(dates({ type: 'PONCTUEL', nature: 'ALLERSIMPLE' })).toBe(once);
  expect(dates({ type: 'PONCTUEL', nature: 'ALLERRETOUR' })).toBe(`${once} ReturnDateWidget ReturnTimeWidget`);
  expect(dates({ type: 'REGULIER', nature: 'ALLERSIMPLE' })).toBe(`${regular} ${arrival} DepartureTimeWidget`);
  expect(dates({ type: 'REGULIER', nature: 'ALLERRETOUR' })).toBe(both);
  for (const given of [{}, { type: 'PONCTUEL' }, { nature: 'ALLERSIMPLE' }] as const) expect(dates(given)).toBe(both);
});

test('some questions are asked only where they make sense', () => {
  const given = { type: 'PONCTUEL', nature: 'ALLERSIMPLE' } as const;
  const least = questionsOf({ ...open, ...given, genre: 'M' });
  const all = questionsOf({ ...given, hasEnds: true, wantToEdit: true, genre: 'F' });
  expect(all.filter(question => !least.includes(question))).toEqual([
    'RouteSelectionWidget',
    'EditPriceWidget',
    'TakePassengerDetourWidget',
    'WomenOnlyWidget',
  ]);
});
