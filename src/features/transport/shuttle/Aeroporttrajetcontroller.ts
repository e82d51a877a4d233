// The airport ride that a page shows, kept in step with the platform, and what the driver does on it.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { confirm } from '../../../flow/dialogs';
import { atWork, saying } from '../../../flow/errors';
import { RecordFollower } from '../../../flow/follow-record';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { Steps } from '../../../flow/steps';
import { t } from '../../../lib/translation';
import { update } from '../../../phone/update';
import type { AeroportTravel } from '../../../records/shuttle';
import { POSITION, workWhile } from '../../../services/at-work';
import { session } from '../../../services/session';

const isOver = ({ statut = '' }: AeroportTravel) => ['TERMINEE', 'ANNULEE'].includes(statut);

export class Aeroporttrajetcontroller {
  readonly follower: RecordFollower<AeroportTravel>;
  readonly #steps: Steps<AeroportTravel>;
  readonly #page: Page;

  constructor(page: Page<'DetailsCourseNavette'>) {
    const { travelRequest } = page.needs;
    this.#page = page;
    // A new version of the app waits: it would begin on the home screen.
    page.untilClosed(update.hold());
    this.follower = new RecordFollower(page, travelRequest, {
      read: () => repository.detailsCourseAeroport({ id: travelRequest.id ?? 0 }),
      isOver,
    });
    this.#steps = new Steps(page, this.follower, ({ statut = '' }) => statut);
    makeAutoObservable(this, { follower: false }, { autoBind: true });
    if (this.follower.isOver) void this.follower.read();
    else this.follower.follow();
    workWhile(() => this.currentCourseAeroport.statut === 'ENCOURS', POSITION, page.signal);
  }

  get currentCourseAeroport(): AeroportTravel {
    return this.follower.record;
  }
  /** The platform has said yes, and the button still offers what is done. */
  get isSettling(): boolean {
    return this.#steps.isSettling;
  }

  taximanuelconducteurdemarrer(): Promise<void> {
    return this.take(repository.taximanuelconducteurdemarrer, {
      until: ['ENCOURS', 'TERMINEE'],
      done: t('Votre navette vient de commencer.'),
    });
  }
  async taximanuelconducteurterminer(): Promise<void> {
    const isWanted = await confirm(this.#page, {
      title: t('Confirmation'),
      message: t('Voulez-vous vraiment terminer la course?'),
      no: t('Non'),
      yes: t('Oui'),
    });
    // The office may have called the ride off under the question.
    if (!isWanted || this.follower.isOver) return;
    await this.take(repository.taximanuelconducteurterminer, {
      until: ['TERMINEE'],
      done: t('Votre navette vient de terminer.'),
    });
  }

  private async take(
    call: typeof repository.taximanuelconducteurdemarrer,
    { until, done }: { until: string[]; done: string },
  ): Promise<void> {
    const { id: courseId = 0 } = this.currentCourseAeroport;
    await this.#steps.take({
      call: () => call({ courseId, conducteur: session.user?.id ?? 0 }),
      isDone: ({ statut = '' }) => until.includes(statut),
      closable: true,
      succeeded: ride => {
        if (ride) this.follower.put(ride);
        void showMessage(done, 'success');
      },
      failed: atWork(saying(t('Une erreur est survenue. Veuillez réessayer.'))),
    });
  }
}
