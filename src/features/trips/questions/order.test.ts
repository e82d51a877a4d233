import { expect, test } from 'vitest';
import type { Travel } from '../../../records/trip';
import { questionsOf } from './order';

const order = (travel: Partial<Travel>, { wantToEdit = false, genre = 'M' } = {}) =>
  questionsOf({ travel, wantToEdit, published: undefined }, genre);
const dates = (typeTrajet?: string, natureTrajet?: string) =>
  order({ typeTrajet, natureTrajet })
    .filter(question => /Date|Time|Regular|Arrival/.test(question))
    .join(' ');

test('kind and nature decide when the days are asked for', () => {
  const arrival = 'ArrivalPointWidget ArrivalMeetingPointWidget';
  const once = `${arrival} DateDepartWidget DepartureTimeWidget`;
  const regular = 'RegularDepartureWidget';
  const both = `${regular} RegularReturnWidget ${arrival} DepartureTimeWidget`;
  expect(dates('PONCTUEL', 'ALLERSIMPLE')).toBe(once);
  expect(dates('PONCTUEL', 'ALLERRETOUR')).toBe(`${once} ReturnDateWidget ReturnTimeWidget`);
  expect(dates('REGULIER', 'ALLERSIMPLE')).toBe(`${regular} ${arrival} DepartureTimeWidget`);
  expect(dates('REGULIER', 'ALLERRETOUR')).toBe(both);
  expect([dates(), dates('PONCTUEL'), dates(undefined, 'ALLERSIMPLE')]).toEqual([both, both, both]);
});

test('some questions are asked only where they make sense', () => {
  const given = { typeTrajet: 'PONCTUEL', natureTrajet: 'ALLERSIMPLE' };
  const least = order(given);
  const all = order({ ...given, lieuDepart: {}, lieuArrivee: {} }, { wantToEdit: true, genre: 'F' });
  expect(all.filter(question => !least.includes(question))).toEqual([
    'RouteSelectionWidget',
    'EditPriceWidget',
    'TakePassengerDetourWidget',
    'WomenOnlyWidget',
  ]);
});
