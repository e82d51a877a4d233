// A passenger's review of the driver who took them along.
import { makeAutoObservable } from 'mobx';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { repository } from '../../../data/repository';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { after } from '../../../flow/repeat';
import type { UserDetailsObject } from '../../../records/statistics';
import { idIn } from './notice';
import { tellReviewRefused } from './tell-review-refused';
import { onlyReview } from './Review';
import type { Review } from './Review';

export class _TrajetNotePassagerState {
  /** None for a notice that does not say which trip it is about, or whose. */
  readonly review: Review | undefined;
  readonly driver: Reading<UserDetailsObject> | undefined;
  isThanking = false;
  readonly #page: Page<'TrajetNotePassager'>;

  constructor(page: Page<'TrajetNotePassager'>) {
    this.#page = page;
    const { data, notification } = page.needs;
    const [idTrajet, idReceiver] = [idIn(data.idTrajet), idIn(data.idConducteur)];
    if (idTrajet !== undefined && idReceiver !== undefined) {
      this.review = onlyReview(page, { as: 'traveller', about: idTrajet, idReceiver });
      this.driver = new Reading(page, () => repository.getPersonDetails({ id: idReceiver }));
    }
    makeAutoObservable(this, { review: false, driver: false }, { autoBind: true });
    FirebaseAPI.seeNotification(notification);
  }

  share(): void {
    if (this.review?.isComplete())
      void this.review.send({ failed: tellReviewRefused, succeeded: this.showUpdateSuccessMessage });
  }
  private showUpdateSuccessMessage(): void {
    this.isThanking = true;
    after(this.#page, 3000, () => (this.isThanking = false));
  }
}
