// The driver's actions on a ride: one step at a time, and only the ride itself changes the buttons.
import { makeAutoObservable, when } from 'mobx';
import { repository } from '../../data/repository';
import { askReason, confirm } from '../../flow/dialogs';
import { Entry } from '../../flow/entry';
import { atWork, saying } from '../../flow/errors';
import { goHome } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { Steps } from '../../flow/steps';
import { websocketProvider } from '../../holders/WebsocketProvider';
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import { endedRides } from '../../services/ended-rides';
import { buttonsOf } from './ride-buttons';
import type { RideButton } from './ride-buttons';
import { isOver } from './ride-follower';
import type { RideFollower } from './ride-follower';

const isUnderWay = ({ statut }: DemandeCourse) => ['ENCOURS', 'PROXIMITE', 'PAUSE', 'TERMINEE'].includes(statut);
const isPaused = ({ statut }: DemandeCourse) => statut === 'PAUSE';
/** It is cancelled, or the platform looks for another driver. */
const isGivenUp = (ride: DemandeCourse) => ride.statut !== 'ACCEPTEE' && !isUnderWay(ride);

interface RideStep<A> {
  call: (courseId: number) => Promise<A>;
  isDone: (ride: DemandeCourse) => boolean;
  done: string | ((answer?: A) => void);
  failed?: (error: unknown) => unknown;
}

export class _CourseActionState {
  readonly steps: Steps<DemandeCourse>;
  #hasAskedToFinish = false;
  /** The end of the ride has been told, and the screen gives way. */
  #isTold = false;
  readonly #page: Page;
  readonly #follower: RideFollower;
  readonly #actions: Record<RideButton, () => unknown> = {
    arrive: () => this.arriverPointDepart(),
    cancel: () => this.cancelRequestHandle(),
    start: () => this.demarrerCourse(),
    pause: () =>
      this.take({
        call: courseId => repository.addPauseRequest({ courseId }),
        isDone: isPaused,
        done: t('Demande de pause confirmée.'),
      }),
    acceptPause: () => this.answerPause(true),
    refusePause: () => this.answerPause(false),
    endPause: () =>
      this.take({
        call: courseId => repository.endPause({ courseId }),
        isDone: ride => !isPaused(ride),
        done: t('Pause terminée.'),
      }),
    finish: () => this.terminerCourser(),
    invoice: () => nav.push('FactureDetails', { courseId: this.courseId, courseData: this.ride }),
  };

  constructor(page: Page, follower: RideFollower) {
    this.#page = page;
    this.#follower = follower;
    this.steps = new Steps(page, follower, ride => buttonsOf(ride).join());
    makeAutoObservable(this, { steps: false }, { autoBind: true });
  }

  private get ride(): DemandeCourse {
    return this.#follower.record;
  }
  private get courseId(): number {
    return this.ride.id ?? 0;
  }
  private get isHourly(): boolean {
    return this.ride.typeCourse === 'HORAIRE';
  }

  get buttons(): RideButton[] {
    return buttonsOf(this.ride);
  }
  /** An accepted ride may still look as it was offered, until it is read. */
  get isKnown(): boolean {
    return this.#follower.isRead || this.ride.statut !== 'ATTENTE';
  }
  get isCancelled(): boolean {
    return this.ride.statut === 'ANNULEE';
  }
  /** Whether the ride would go to another driver at no cost to this one. */
  get canReassign(): boolean {
    const { annulations_restantes = 0, penalite_appliquee } = websocketProvider.annulationPenalite ?? {};
    return annulations_restantes > 0 && !penalite_appliquee;
  }

  run(button: RideButton): void {
    if (!this.steps.isBusy) void this.#actions[button]();
  }

  private async arriverPointDepart(): Promise<void> {
    const name = this.ride.passager?.firstname || t('Le passager');
    await this.take({
      call: courseId => repository.arriverPointDepart({ courseId }),
      isDone: ({ debutAttente }) => debutAttente !== undefined,
      done: t("{name} vient d'être notifié de votre arrivée", { name }),
      failed: saying(t('Une erreur est survenue.'), 409),
    });
  }

  private async demarrerCourse(): Promise<void> {
    const isOnBoard = await this.confirm(
      t('Confirmation de course'),
      t('Est-ce que le passager est bien à bord ?'),
      t('Annuler'),
      t('Confirmer'),
    );
    if (!isOnBoard) return;
    await this.take({
      call: courseId => repository.demarrerCourse(courseId, this.isHourly),
      isDone: isUnderWay,
      done: t('Votre course vient de commencer'),
      failed: saying(t('Une erreur est survenue. Veuillez réessayer.'), 409),
    });
  }

  private answerPause(accepted: boolean): Promise<void> {
    return this.take({
      call: courseId => repository.actionOnPauseRequest({ courseId, accepted }),
      isDone: accepted ? isPaused : ({ pauseRequested }) => !pauseRequested,
      done: accepted ? t('Demande de pause confirmée.') : t('Demande de pause refusée.'),
    });
  }

  private async terminerCourser(): Promise<void> {
    const isWanted = await this.confirm(
      t('Confirmation'),
      t('Voulez-vous vraiment terminer la course?'),
      t('Non'),
      t('Oui'),
    );
    if (!isWanted) return;
    this.#hasAskedToFinish = true;
    await this.take({
      call: async courseId => {
        await endedRides.remember(courseId);
        return repository.terminerCourser(courseId, this.isHourly);
      },
      isDone: ({ statut }) => statut === 'TERMINEE',
      done: this.finished,
    });
  }
  /** Also when the screen has closed meanwhile: the passenger's invoice is due. */
  private finished(ride = this.ride): void {
    if (this.#isTold) return;
    this.#follower.put(ride);
    void endedRides.bill(ride);
    void this.leave(t('Course terminée'), 'success', () => {
      void nav.clearTo('DetailsCourses', { travelRequest: ride, back: true, home: true });
    });
  }

  async cancelRequestHandle(): Promise<void> {
    const motifAnnulation = await askReason(this.#page, {
      title: t("Motif de l'annulation"),
      hint: t('Veuillez renseigner le motif ici'),
      yes: t('Valider'),
      no: t('Annuler'),
      outside: true,
      reason: new Entry({ check: text => (text ? undefined : t('Veuillez renseigner le motif.')) }),
    });
    // The passenger may have been faster.
    if (motifAnnulation === undefined || isOver(this.ride)) return;
    await this.take({
      call: courseId => repository.CancelCourse({ courseId, motifAnnulation }),
      isDone: isGivenUp,
      done: () => this.cancelled(t("Votre course vient d'être annulée")),
    });
  }
  private cancelled(text: string): void {
    void this.leave(text, 'error', () => goHome());
  }

  /** The readings say that the ride is over; the driver's own call may be on its way to say the same. */
  found(): void {
    const tell = () => {
      if (this.isCancelled) this.cancelled(t("Cette course vient d'être annulée"));
      // Its reply was lost.
      else if (this.#hasAskedToFinish) this.finished();
      else void showMessage(t('Course terminée'), 'success');
    };
    when(() => !this.steps.isBusy, tell, { signal: this.#page.signal });
  }
  /** Tells the end of the ride, once, and goes on from this screen only: what lies above it by then stays open. */
  private async leave(text: string, tone: 'success' | 'error', goOn: () => void): Promise<void> {
    if (this.#isTold) return;
    this.#isTold = true;
    await showMessage(text, tone);
    when(() => nav.isOnTop(this.#page), goOn, { signal: this.#page.signal });
  }

  private async confirm(title: string, message: string, no: string, yes: string): Promise<boolean> {
    // The ride may have ended under the question.
    return (await confirm(this.#page, { title, message, yes, no })) === true && !isOver(this.ride);
  }

  /** `done` is what the driver is told then, or what happens. */
  private take<A>({ call, isDone, done, failed = saying(t('Une erreur est survenue.')) }: RideStep<A>): Promise<void> {
    return this.steps.take({
      call: () => call(this.courseId),
      isDone,
      succeeded: answer => (typeof done === 'string' ? showMessage(done, 'success') : done(answer)),
      failed: atWork(failed),
    });
  }
}
