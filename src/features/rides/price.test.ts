import { expect, test } from 'vitest';
import { DemandeCourse } from '../../records/ride';
import { priceOf } from './price';

test.each([
  ['a promotion shows both prices', { prixPromo: 600, reduction: 100 }, { price: 600, before: 700 }],
  ['a ride may be free', { prixPromo: 0, reduction: 700 }, { price: 0, before: 700 }],
  ['one price is enough when they are the same', { prixPromo: 700 }, { price: 700 }],
  ['without a promotional price the ride is not free', {}, { price: 700 }],
])('%s', (_, more, shown) => {
  expect(priceOf(DemandeCourse.fromJson({ prixFinal: 700, ...more }))).toEqual(shown);
});
