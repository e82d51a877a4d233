// The driver's actions on a ride: one step at a time, and only the ride itself changes the buttons.
import { makeAutoObservable, reaction, when } from 'mobx';
import { askReason, confirm } from '../../flow/dialogs';
import { Entry } from '../../flow/entry';
import { isResting, isSending, send } from '../../flow/errand';
import { orSignInAgain, saying } from '../../flow/errors';
import { isOver } from '../../flow/follow-record';
import { goHome } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Needs } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { websocketProvider } from '../../holders/WebsocketProvider';
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import { endedRides } from '../../services/ended-rides';
import { isShown, rideStep } from '../../services/errands/rides';
import type { RideStep } from '../../services/errands/rides';
import { buttonsOf } from './ride-buttons';
import type { RideButton } from './ride-buttons';
import type { RideFollower } from './ride-follower';

interface Told {
  /** What the driver is told then, or what happens. */
  done: string | ((ride: DemandeCourse) => unknown);
  failed?: (error: unknown) => unknown;
  motifAnnulation?: string;
}

export class _CourseActionState {
  #isTold = false;
  readonly #page: Page;
  readonly #follower: RideFollower;
  readonly #actions: Record<RideButton, () => unknown> = {
    arrive: () => this.arriverPointDepart(),
    cancel: () => this.cancelRequestHandle(),
    start: () => this.demarrerCourse(),
    pause: () => this.takeStep('pause', { done: t('Demande de pause confirmée.') }),
    acceptPause: () => this.takeStep('acceptPause', { done: t('Demande de pause confirmée.') }),
    refusePause: () => this.takeStep('refusePause', { done: t('Demande de pause refusée.') }),
    endPause: () => this.takeStep('endPause', { done: t('Pause terminée.') }),
    finish: () => this.terminerCourser(),
    invoice: () => {
      void endedRides.markSeen(this.courseId);
      void nav.push('FactureDetails', { courseId: this.courseId, courseData: this.ride });
    },
  };

  constructor(page: Page, follower: RideFollower) {
    this.#page = page;
    this.#follower = follower;
    makeAutoObservable(this, {}, { autoBind: true });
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

  get isResting(): boolean {
    return isResting(rideStep, { courseId: this.courseId });
  }
  private get isBusy(): boolean {
    return isSending(rideStep, { courseId: this.courseId });
  }

  run(button: RideButton): void {
    if (!this.isBusy) void this.#actions[button]();
  }

  private async arriverPointDepart(): Promise<void> {
    const name = this.ride.passager?.firstname || t('Le passager');
    await this.takeStep('arrive', {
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
    await this.takeStep('start', {
      done: t('Votre course vient de commencer'),
      failed: saying(t('Une erreur est survenue. Veuillez réessayer.'), 409),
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
    await this.takeStep('finish', { done: this.finished });
  }
  private finished(ride = this.ride): void {
    if (this.#isTold) return;
    this.#follower.put(ride);
    const words = () => t('Course terminée');
    void this.leave(words, 'success', () => {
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
    if (motifAnnulation === undefined) return;
    await this.takeStep('cancel', {
      motifAnnulation,
      done: () => this.cancelled(t("Votre course vient d'être annulée")),
    });
  }
  private cancelled(text: string): void {
    let isFormer = false;
    // Also once the offer has gone: "this ride" would be the one that its driver has seen last.
    const words = () => {
      isFormer ||= this.isFormer;
      return isFormer ? t("Votre course précédente vient d'être annulée") : text;
    };
    void this.leave(words, 'error', () => goHome());
  }
  /** The next ride, or its offer, is in front of the driver: "this ride" would be that one. */
  private get isFormer(): boolean {
    const above = nav.pages.slice(nav.pages.indexOf(this.#page.outermost) + 1);
    return above.some(({ name, needs }) => {
      if (name !== 'DetailsCourses') return name === 'ShowCourseAppLaunch';
      const { travelRequest } = needs as Needs<'DetailsCourses'>;
      return travelRequest.id !== this.courseId && !isOver(travelRequest);
    });
  }

  /** The readings say that the ride is cancelled; the driver's own call may be on its way to say the same. */
  tellCancellation(): void {
    const tell = () => this.cancelled(t("Cette course vient d'être annulée"));
    when(() => !this.isBusy, tell, { signal: this.#page.signal });
  }
  /** Tells the end of the ride, once, and goes on from this screen only: what lies above it by then stays open. */
  private async leave(words: () => string, tone: 'success' | 'error', goOn: () => void): Promise<void> {
    if (this.#isTold) return;
    this.#isTold = true;
    const stop = reaction(words, text => void showMessage(text, tone));
    await showMessage(words(), tone);
    stop();
    when(() => nav.isOnTop(this.#page), goOn, { signal: this.#page.signal });
  }

  private confirm(title: string, message: string, no: string, yes: string): Promise<boolean | undefined> {
    return confirm(this.#page, { title, message, yes, no });
  }

  private async takeStep(
    step: RideStep,
    { done, motifAnnulation, failed = saying(t('Une erreur est survenue.')) }: Told,
  ): Promise<void> {
    // The ride may have gone on, or ended, under the question.
    if (this.#follower.isOver || isShown(step, this.ride)) return;
    const given = {
      courseId: this.courseId,
      step,
      isHourly: this.isHourly,
      ...(motifAnnulation && { motifAnnulation }),
    };
    await send(this.#page, rideStep, given, {
      closable: false,
      shows: () => isShown(step, this.ride),
      taken: ride => {
        void this.#follower.read();
        // Also when the screen has closed meanwhile: the passenger's invoice is due.
        if (step === 'finish') void endedRides.bill(ride ?? this.ride);
      },
      succeeded: (ride = this.ride) => void (typeof done === 'string' ? showMessage(done, 'success') : done(ride)),
      failed: orSignInAgain(failed),
    });
  }
}
