// The driver's actions on a ride: one call at a time, and only the next reading of the ride changes the buttons.
import { makeAutoObservable, when } from 'mobx';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { confirm } from '../../flow/dialogs';
import { Entry } from '../../flow/entry';
import { atWork, saying } from '../../flow/errors';
import { goHome } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { websocketProvider } from '../../holders/WebsocketProvider';
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import { sendRideInvoice } from '../../services/invoices/jobs';
import { buttonsOf } from './ride-buttons';
import type { RideButton } from './ride-buttons';
import { isOver } from './ride-follower';
import type { RideFollower } from './ride-follower';

export class _CourseActionState {
  /** Why the driver cancels, while they are asked. */
  reason: Entry | undefined;
  /** From a tap until the ride has been read again: the buttons still show what is already done. */
  isBusy = false;
  #hasAskedToFinish = false;
  /** The end of the ride has been told, and the screen gives way. */
  #isTold = false;
  readonly #page: Page;
  readonly #follower: RideFollower;
  readonly #actions: Record<RideButton, () => unknown> = {
    arrive: () => this.arriverPointDepart(),
    cancel: () => this.cancelRequestHandle(),
    start: () => this.demarrerCourse(),
    pause: () => this.change(repository.addPauseRequest, t('Demande de pause confirmée.')),
    acceptPause: () => this.answerPause(true, t('Demande de pause confirmée.')),
    refusePause: () => this.answerPause(false, t('Demande de pause refusée.')),
    endPause: () => this.change(repository.endPause, t('Pause terminée.')),
    finish: () => this.terminerCourser(),
    invoice: () => nav.push('FactureDetails', { courseId: this.courseId, courseData: this.ride }),
  };

  constructor(page: Page, follower: RideFollower) {
    this.#page = page;
    this.#follower = follower;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  private get ride(): DemandeCourse {
    return this.#follower.ride;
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
    if (!this.isBusy) void this.#actions[button]();
  }

  private async arriverPointDepart(): Promise<void> {
    const arrive = () => repository.arriverPointDepart({ courseId: this.courseId });
    if (!(await this.send(arrive, saying(t('Une erreur est survenue.'), 409)))) return;
    const name = this.ride.passager?.firstname || t('Le passager');
    void showMessage(t("{name} vient d'être notifié de votre arrivée", { name }), 'success');
  }

  private async demarrerCourse(): Promise<void> {
    const isOnBoard = await this.confirm(
      t('Confirmation de course'),
      t('Est-ce que le passager est bien à bord ?'),
      t('Annuler'),
      t('Confirmer'),
    );
    if (!isOnBoard) return;
    const start = () => repository.demarrerCourse(this.courseId, this.isHourly);
    const failed = saying(t('Une erreur est survenue. Veuillez réessayer.'), 409);
    if (await this.send(start, failed)) void showMessage(t('Votre course vient de commencer'), 'success');
  }

  private answerPause(accepted: boolean, done: string): Promise<void> {
    return this.change(({ courseId }) => repository.actionOnPauseRequest({ courseId, accepted }), done);
  }
  private async change(call: (ride: { courseId: number }) => Promise<void>, done: string): Promise<void> {
    if (await this.send(() => call({ courseId: this.courseId }))) void showMessage(done, 'success');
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
    await this.send(async () => this.finished(await repository.terminerCourser(this.courseId, this.isHourly)));
  }
  /** Also when the screen has closed meanwhile: the passenger's invoice is due. */
  private finished(ride: DemandeCourse): void {
    if (this.#isTold) return;
    void sendRideInvoice(ride);
    void this.leave(t('Course terminée'), 'success', () => {
      void nav.clearTo('DetailsCourses', { travelRequest: ride, back: true, home: true });
    });
  }

  /** Asks for the reason first. */
  cancelRequestHandle(): void {
    this.reason = new Entry({ check: text => (text ? undefined : t('Veuillez renseigner le motif.')) });
  }
  keepRide(): void {
    this.reason = undefined;
  }
  async CancelCourse(): Promise<void> {
    const { reason, courseId } = this;
    if (!reason?.test()) return;
    this.keepRide();
    // The passenger may have been faster.
    if (isOver(this.ride)) return;
    const isDone = await this.send(() => repository.CancelCourse({ courseId, motifAnnulation: reason.text }));
    if (isDone) this.cancelled(t("Votre course vient d'être annulée"));
  }
  private cancelled(text: string): void {
    void this.leave(text, 'error', () => goHome());
  }

  /** The readings say that the ride is over; the driver's own call may be on its way to say the same. */
  found(): void {
    const tell = () => {
      if (this.isCancelled) this.cancelled(t("Cette course vient d'être annulée"));
      // Its reply was lost.
      else if (this.#hasAskedToFinish) this.finished(this.ride);
      else void showMessage(t('Course terminée'), 'success');
    };
    when(() => !this.isBusy, tell, { signal: this.#page.signal });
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

  /** Carries out what a tap asks, and tells whether it has succeeded. */
  private async send(call: () => Promise<unknown>, tell = saying(t('Une erreur est survenue.'))): Promise<boolean> {
    this.setBusy(true);
    const done = await act(this.#page, 'ride', call, { closable: false, failed: atWork(tell) });
    if (done) void this.#follower.read().then(() => this.setBusy(false));
    else this.setBusy(false);
    return done !== undefined;
  }
  private setBusy(isBusy: boolean): void {
    this.isBusy = isBusy;
  }
}
