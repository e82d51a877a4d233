// The driver's reviews of those who travelled with them: one for each passenger, written on a card over the page.
import { makeAutoObservable, observableRef } from 'mobx';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { repository } from '../../../data/repository';
import { ErrorUtils } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import { isObject } from '../../../records/codec';
import type { UserDetailsObject } from '../../../records/statistics';
import { idIn, textIn } from './notice';
import { Review } from './Review';

export interface Passenger {
  id: number;
  name: string | undefined;
  profile: Reading<UserDetailsObject>;
  review: Review;
}

const failed = (error: unknown) => showMessage(`${t('Une erreur est survenue.')} ${ErrorUtils.getErrorMessage(error)}`);

export class _TrajetNoteConducteurState {
  /** None for a notice that does not say which trip it is about. */
  readonly passengers: readonly Passenger[] | undefined;
  rated: Passenger | undefined;

  constructor(page: Page<'TrajetNoteConducteur'>) {
    const { data, notification } = page.needs;
    const idTrajet = idIn(data.idTrajet);
    const entries = Array.isArray(data.passagers) ? data.passagers : [];
    if (idTrajet !== undefined) this.passengers = passengersOf(page, idTrajet, entries);
    makeAutoObservable(this, { passengers: false, rated: observableRef }, { autoBind: true });
    FirebaseAPI.seeNotification(notification);
  }

  open(passenger: Passenger): void {
    this.rated = passenger;
  }
  /** What was only typed on the card goes with it. */
  leave(): void {
    this.rated?.review.giveUp();
    this.close();
  }
  private close(): void {
    this.rated = undefined;
    for (const { review } of this.passengers ?? []) review.check();
  }
  share(): void {
    const review = this.rated?.review;
    if (!review?.isComplete()) return;
    this.close();
    void review.send({ failed });
  }
}

/** In their order, but for entries without an id. Whoever has booked twice is still one person, with one review. */
function passengersOf(page: Page, idTrajet: number, entries: unknown[]): Passenger[] {
  const found = new Map<number, Passenger>();
  for (const entry of entries) {
    const { passager, username } = isObject(entry) ? entry : {};
    const id = idIn(passager);
    if (id === undefined || found.has(id)) continue;
    const profile = new Reading(page, () => repository.getPersonDetails({ id }));
    const review = new Review(page, { as: 'traveller', about: idTrajet, idReceiver: id });
    found.set(id, { id, name: textIn(username), profile, review });
  }
  return [...found.values()];
}
