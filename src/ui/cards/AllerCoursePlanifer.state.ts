// Follows the newest reminder of a planned ride, and tells the platform when the driver sets off for it.
import { makeAutoObservable, observableRef, reaction, when } from 'mobx';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../data/documents/queries';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { session } from '../../services/session';

interface PlannedRide {
  id?: unknown;
  lieuDepart?: unknown;
  lieuArrive?: unknown;
}

export class _AllerCoursePlaniferState {
  course: PlannedRide | undefined;
  /** The driver's word is on its way. */
  isSending = false;
  readonly #page: Page;
  readonly #closed: () => void;

  /** `closed` is told once the platform has closed a reminder: the ride may have begun. */
  constructor(page: Page, closed: () => void) {
    this.#page = page;
    this.#closed = closed;
    makeAutoObservable(this, { course: observableRef }, { autoBind: true });
  }

  /** Follows the reminders of whoever is signed in; the answer ends that. */
  follow(): () => void {
    let stop = () => {};
    const end = reaction(
      () => session.user?.id,
      driver => {
        stop();
        this.forget();
        stop =
          driver === undefined ? () => {} : FirebaseAPI.allerCoursePlanifierListen(driver).listen(this.take, this.lose);
      },
      { fireImmediately: true },
    );
    return () => {
      end();
      stop();
    };
  }
  private take([reminder]: AppNotification[]): void {
    const before = this.course?.id;
    this.course = reminder?.data?.course as PlannedRide | undefined;
    if (before === undefined || before === this.course?.id) return;
    // What the driver has opened meanwhile stays, and they hear first what became of their own word.
    const isFree = () => !this.isSending && nav.isOnTop(this.#page) && this.#page.frame.layers.length === 0;
    when(isFree, this.#closed, { signal: this.#page.signal });
  }
  private forget(): void {
    this.course = undefined;
  }

  private lose(error: Error): void {
    console.warn(`No reminder of a planned ride is shown. ${error.message}`);
    this.forget();
  }

  /** The reminder goes once the platform has closed it. */
  async setOff(): Promise<void> {
    const courseId = this.course?.id;
    const tell = async () => {
      if (!Number.isInteger(courseId)) throw new Error('The reminder names no ride');
      await repository.allerCoursePlanifier({ courseId: courseId as number });
    };
    this.send(true);
    const told = await act(this.#page, 'set off', tell, { failed: saying(t('Une erreur est survenue.'), 404) });
    if (told) void showMessage(t('Confirmation effectuée.'), 'success');
    this.send(false);
  }
  private send(isSending: boolean): void {
    this.isSending = isSending;
  }
}
