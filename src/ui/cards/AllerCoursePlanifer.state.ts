// Follows the newest reminder of a planned ride, and tells the platform when the driver sets off for it.
import { makeAutoObservable, observableRef, reaction, when } from 'mobx';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../data/documents/queries';
import { isSending, send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { settingOff } from '../../services/errands/rides';
import { session } from '../../services/session';

interface PlannedRide {
  id?: unknown;
  lieuDepart?: unknown;
  lieuArrive?: unknown;
}

export class _AllerCoursePlaniferState {
  course: PlannedRide | undefined;
  readonly #page: Page;
  readonly #closed: () => void;
  #stopWaiting = () => {};

  /** `closed` is told once the platform has heard of the driver, or has closed the reminder: the ride may have begun. */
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
          driver === undefined
            ? () => {}
            : FirebaseAPI.allerCoursePlanifierListen(driver).listen(this.take, this.forget);
      },
      { fireImmediately: true },
    );
    return () => {
      end();
      stop();
    };
  }
  private take([reminder]: AppNotification[]): void {
    const hadOne = this.course !== undefined;
    this.course = reminder?.data?.course as PlannedRide | undefined;
    // Another one in its place says nothing about the ride.
    if (hadOne && !this.course) this.tell();
  }
  private forget(): void {
    this.course = undefined;
  }
  /** What the driver has opened meanwhile stays, and they hear first what became of their own word. */
  private tell(): void {
    const page = this.#page;
    const isFree = () => !isSending(settingOff, {}) && nav.isOnTop(page) && page.frame.layers.length === 0;
    this.#stopWaiting();
    this.#stopWaiting = when(isFree, this.#closed, { signal: page.signal });
  }

  /** The reminder goes once the platform has closed it; the ride is looked for all the same. */
  async setOff(): Promise<void> {
    const failed = saying(t('Une erreur est survenue.'), 404);
    const given = { courseId: this.course?.id as number };
    if (!Number.isInteger(given.courseId)) return failed(new Error('The reminder names no ride'));
    await send(this.#page, settingOff, given, {
      failed,
      taken: this.tell,
      succeeded: () => void showMessage(t('Confirmation effectuée.'), 'success'),
    });
  }
}
