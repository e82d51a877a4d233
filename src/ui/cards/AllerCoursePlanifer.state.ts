// Follows the newest reminder of a planned ride, and tells the platform when the driver sets off for it.
import { makeAutoObservable, observableRef, reaction } from 'mobx';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../data/documents/queries';
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { currentRide } from '../../services/current-ride';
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

  constructor(page: Page) {
    this.#page = page;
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
            : FirebaseAPI.allerCoursePlanifierListen(driver).listen(this.apply, this.forget);
      },
      { fireImmediately: true },
    );
    return () => {
      end();
      stop();
    };
  }
  private apply([reminder]: AppNotification[]): void {
    const hadOne = this.course !== undefined;
    this.course = reminder?.data?.course as PlannedRide | undefined;
    // The ride may have begun; another reminder in its place says nothing about it.
    if (hadOne && !this.course) void currentRide.ask();
  }
  private forget(): void {
    this.course = undefined;
  }

  /** The reminder goes once the platform has closed it. `goOn` leads to the home screen from any other: it shows the ride. */
  async setOff(goOn?: () => void): Promise<void> {
    const failed = saying(t('Une erreur est survenue.'), 404);
    const given = { courseId: this.course?.id as number };
    if (!Number.isInteger(given.courseId)) return failed(new Error('The reminder names no ride'));
    await send(this.#page, settingOff, given, {
      failed,
      succeeded: () => {
        void showMessage(t('Confirmation effectuée.'), 'success');
        goOn?.();
      },
    });
  }
}
