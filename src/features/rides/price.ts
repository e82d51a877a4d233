// What the passenger of a ride pays, and what it would be without the promotion.
import type { DemandeCourse } from '../../records/ride';

type Priced = Pick<DemandeCourse, 'prixFinal' | 'prixPromo' | 'reduction'>;

export function priceOf({ prixFinal, prixPromo, reduction }: Priced): { price: number; before?: number } {
  // Without a promotion the platform may leave its price out, and it reads as 0: the ride is not free.
  const isPromoted = prixPromo !== prixFinal && (prixPromo > 0 || reduction > 0);
  return isPromoted ? { price: prixPromo, before: prixFinal } : { price: prixFinal };
}
