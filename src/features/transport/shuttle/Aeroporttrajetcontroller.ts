// The airport ride that a page shows, kept in step with the platform, and what the driver does on it.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { confirm } from '../../../flow/dialogs';
import { isResting, send } from '../../../flow/errand';
import { orSignInAgain, saying } from '../../../flow/errors';
import { RecordFollower } from '../../../flow/follow-record';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { t } from '../../../lib/translation';
import type { AeroportTravel } from '../../../records/shuttle';
import { POSITION, workWhile } from '../../../services/at-work';
import { isShuttleAt, shuttleStep } from '../../../services/errands/transport';
import { session } from '../../../services/session';

export class Aeroporttrajetcontroller {
  readonly follower: RecordFollower<AeroportTravel>;
  readonly #page: Page;

  constructor(page: Page<'DetailsCourseNavette'>) {
    const { travelRequest } = page.needs;
    this.#page = page;
    const read = () => repository.detailsCourseAeroport({ id: travelRequest.id ?? 0 });
    this.follower = new RecordFollower(page, travelRequest, read);
    makeAutoObservable(this, { follower: false }, { autoBind: true });
    if (this.follower.isOver) void this.follower.read();
    else this.follower.follow();
    workWhile(() => this.currentCourseAeroport.statut === 'ENCOURS', POSITION, page.signal);
  }

  get currentCourseAeroport(): AeroportTravel {
    return this.follower.record;
  }
  get isResting(): boolean {
    return isResting(shuttleStep, { courseId: this.courseId });
  }

  taximanuelconducteurdemarrer(): Promise<void> {
    return this.takeStep('start', t('Votre navette vient de commencer.'));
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
    await this.takeStep('finish', t('Votre navette vient de terminer.'));
  }

  private get courseId(): number {
    return this.currentCourseAeroport.id ?? 0;
  }
  private async takeStep(step: 'start' | 'finish', done: string): Promise<void> {
    const given = { step, courseId: this.courseId, conducteur: session.user?.id ?? 0 };
    await send(this.#page, shuttleStep, given, {
      shows: () => isShuttleAt(step, this.currentCourseAeroport),
      taken: ride => ride && this.follower.put(ride),
      succeeded: () => void showMessage(done, 'success'),
      failed: orSignInAgain(saying(t('Une erreur est survenue. Veuillez réessayer.'))),
    });
  }
}
