// A ride offer that the driver has found in the inbox: the ride, and whether it still waits for their answer.
import { when } from 'mobx';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import { showMessageThen } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { onReturn } from '../../../flow/repeat';
import { joinRide } from '../../../tasks/join-ride';
import { t } from '../../../lib/translation';
import type { DemandeCourse } from '../../../records/ride';
import { errands } from '../../../services/errands/errands';
import { offerAnswer } from '../../../services/errands/rides';

/** The passenger waits, however bad the line is. */
const PAUSE = 3000;

export class _RideOfferState {
  readonly ride: Reading<DemandeCourse>;
  /** "ATTENTE" while the platform waits for this driver, "ACCEPTEE" once they have accepted. */
  readonly status: Reading<string>;
  readonly #page: Page;
  readonly #courseId: number;

  constructor(page: Page, courseId: number) {
    this.#page = page;
    this.#courseId = courseId;
    this.ride = new Reading(page, () => repository.getDemandeCourse({ courseId }), PAUSE);
    this.status = new Reading(page, this.readStatus, PAUSE);
    // The offer may have been answered above this page, and its ride have ended.
    onReturn(page, this.renew);
  }

  private readonly readStatus = async (): Promise<string> => {
    const courseId = this.#courseId;
    await when(() => this.ride.answer !== undefined, { signal: this.#page.signal });
    const { statut = '' } = await repository.checkIfConducteurReply({ courseId });
    if (statut === 'ACCEPTEE') errands.finish(offerAnswer, { courseId, accepted: true });
    return statut;
  };
  private readonly renew = (): void => {
    void this.ride.renew();
    void this.status.renew();
  };

  readonly accept = (): Promise<void> => this.answer(true);
  readonly decline = (): Promise<void> => this.answer(false);

  private async answer(accepted: boolean): Promise<void> {
    const say = saying(t('Une erreur est survenue.'));
    await send(
      this.#page,
      offerAnswer,
      { courseId: this.#courseId, accepted },
      {
        failed: error => {
          // What only takes long has not failed.
          if (!(error instanceof HttpFailure && error.isLate)) void say(error);
          // The passenger may have given up, or the accept may have arrived.
          this.renew();
        },
        taken: joinRide,
        succeeded: (_, given) => {
          // Whoever taps again must not call off what they have just accepted.
          this.status.put(given.accepted ? 'ACCEPTEE' : 'REFUSEE');
          if (given.accepted) showMessageThen(t('Demande de course acceptée'), 'success', this.renew);
          else showMessageThen(t('Demande de course rejetée'), 'error', this.renew);
        },
      },
    );
  }

  readonly open = (): void => {
    const { answer: travelRequest } = this.ride;
    if (travelRequest) void nav.push('DetailsCourses', { travelRequest, back: true });
  };
}
