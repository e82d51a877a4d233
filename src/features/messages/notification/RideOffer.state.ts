// A ride offer that the driver has found in the inbox: the ride, and whether it still waits for their answer.
import { makeAutoObservable, observableRef } from 'mobx';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import { Latest } from '../../../flow/latest';
import { showMessageThen } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { after, onReturn } from '../../../flow/repeat';
import { takeRide } from '../../../tasks/take-ride';
import { t } from '../../../lib/translation';
import type { DemandeCourse } from '../../../records/ride';
import { errands } from '../../../services/errands/errands';
import { offerAnswer } from '../../../services/errands/rides';

export class _RideOfferState {
  ride: DemandeCourse | undefined;
  /** "ATTENTE" while the platform waits for this driver, "ACCEPTEE" once they have accepted. */
  status: string | undefined;
  isLoading = true;
  /** An older reading may say that the platform still waits for an answer that it has by now. */
  readonly #newest = new Latest();
  readonly #page: Page;
  readonly #courseId: number;

  constructor(page: Page, courseId: number) {
    this.#page = page;
    this.#courseId = courseId;
    makeAutoObservable(this, { ride: observableRef }, { autoBind: true });
    // The offer may have been answered above this page, and its ride have ended.
    onReturn(page, this.load);
  }

  async load(): Promise<void> {
    try {
      this.ride = await repository.getDemandeCourse({ courseId: this.#courseId });
      await this.#newest.ask(this.ask, this.setStatus);
    } catch (error) {
      console.warn(`A ride offer is not shown. ${String(error)}`);
      // The passenger waits, however bad the line is.
      if (error instanceof HttpFailure && error.isLost) after(this.#page, 3000, this.load);
      else this.setStatus(undefined);
    }
  }
  private async ask(): Promise<string | undefined> {
    return (await repository.checkIfConducteurReply({ courseId: this.#courseId })).statut;
  }
  private setStatus(status: string | undefined): void {
    this.status = status;
    this.isLoading = false;
    if (status === 'ACCEPTEE') errands.finish(offerAnswer, { courseId: this.#courseId, accepted: true });
  }

  accept(): Promise<void> {
    return this.answer(true);
  }
  decline(): Promise<void> {
    return this.answer(false);
  }
  private async answer(accepted: boolean): Promise<void> {
    const say = saying(t('Une erreur est survenue.'));
    await send(
      this.#page,
      offerAnswer,
      { courseId: this.#courseId, accepted },
      {
        failed: error => {
          void say(error);
          // The passenger may have given up, or the accept may have arrived.
          void this.load();
        },
        taken: takeRide,
        succeeded: (_, given) => {
          // Whoever taps again must not call off what they have just accepted.
          this.#newest.drop();
          this.setStatus(given.accepted ? 'ACCEPTEE' : 'REFUSEE');
          if (given.accepted) showMessageThen(t('Demande de course acceptée'), 'success', this.load);
          else showMessageThen(t('Demande de course rejetée'), 'error', this.load);
        },
      },
    );
  }

  open(): void {
    if (this.ride) void nav.push('DetailsCourses', { travelRequest: this.ride, back: true });
  }
}
