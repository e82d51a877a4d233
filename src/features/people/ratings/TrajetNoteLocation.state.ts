// The review of whom the driver has rented a vehicle from: an agency, or another member.
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Page } from '../../../flow/page';
import { idIn } from './notice';
import type { Notice } from './notice';
import { tellReviewRefused } from './tell-review-refused';
import { onlyReview } from './Review';
import type { Review } from './Review';

/** None for a notice that does not say which rental it is about, or whose. */
function reviewOf(page: Page, { isAgence, idProprietaire, idReservation, vehiculeID }: Notice): Review | undefined {
  const [idReceiver, about] = [idIn(idProprietaire), idIn(idReservation)];
  if (typeof isAgence !== 'boolean' || idReceiver === undefined || about === undefined) return undefined;
  const as = isAgence ? 'agency' : 'owner';
  return onlyReview(page, { as, about, idReceiver, idVehicule: idIn(vehiculeID) ?? null });
}

export class _TrajetNoteLocationState {
  readonly review: Review | undefined;

  constructor(page: Page<'TrajetNoteLocation'>) {
    const { data, notification } = page.needs;
    this.review = reviewOf(page, data);
    FirebaseAPI.seeNotification(notification);
  }

  share = (): void => {
    const { review } = this;
    if (review?.isComplete()) void review.send({ failed: tellReviewRefused, succeeded: () => review.rate(0) });
  };
}
