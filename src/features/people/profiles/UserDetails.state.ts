// What the platform tells of somebody else. Each part comes on its own; what has failed is asked for again.
import { makeAutoObservable, observableRef } from 'mobx';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { repository } from '../../../data/repository';
import { contact } from '../../../tasks/conversation';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { newestFirst } from '../../../tasks/reviews';
import { t } from '../../../lib/translation';
import type { Preferences } from '../../../records/account';
import type { Avis, UserDetailsObject } from '../../../records/statistics';
import { session } from '../../../services/session';

/** Between a failure and the next question, in milliseconds. */
const PAUSE = 3000;

export class _UserDetailsState {
  showAvis = false;
  readonly #details: Reading<UserDetailsObject>;
  readonly #vip: Reading<{ Done: boolean }>;
  readonly #chat: Reading<string> | undefined;
  private reviews: Reading<Avis[]> | undefined;
  readonly #page: Page<'UserDetails'>;

  constructor(page: Page<'UserDetails'>) {
    this.#page = page;
    makeAutoObservable<this, 'reviews'>(this, { reviews: observableRef }, { autoBind: true });
    const { id } = this;
    this.#details = new Reading(page, () => repository.getPersonDetails({ id }), PAUSE);
    this.#vip = new Reading(page, () => repository.verifyVipByUser({ idConducteur: id }), PAUSE);
    if (page.needs.hideContact) return;
    this.#chat = new Reading(page, () => FirebaseAPI.checkIfChatAlreadyExists(session.user?.id ?? 0, id), PAUSE);
  }

  get details(): UserDetailsObject | undefined {
    return this.#details.answer;
  }
  /** None until it is known. */
  get isVip(): boolean | undefined {
    return this.#vip.hasFailed ? false : this.#vip.answer?.Done;
  }
  /** Only where the driver's conversations can be read is there a way to one. */
  get isReachable(): boolean {
    return this.#chat?.answer !== undefined;
  }
  /** Somebody who has only told whether they eat, or only whom they accept, has not told how they travel. */
  get preferences(): Preferences | undefined {
    const told = this.details?.preferences;
    const { enjoyMusicInCar, discussInCar, smokeInCar, tolerateStops, eatInCar, acceptPeopleDisabilities } = told ?? {};
    const isTold = enjoyMusicInCar || discussInCar || smokeInCar || tolerateStops;
    return isTold || (eatInCar && acceptPeopleDisabilities) ? told : undefined;
  }
  /** Of members who are still there, the newest first; undefined while they are on their way. */
  get avis(): Avis[] | undefined {
    return this.reviews?.hasFailed ? [] : this.reviews?.answer?.filter(({ sender }) => sender?.active);
  }
  private get id(): number {
    return this.#page.needs.conducteur.id ?? 0;
  }

  toggleAvis(): void {
    this.showAvis = !this.showAvis;
    if (!this.showAvis) return;
    if (this.reviews) return void this.reviews.load();
    const ask = async () => newestFirst(await repository.getUserAvisRecus({ id: this.id }));
    this.reviews = new Reading(this.#page, ask, PAUSE);
  }

  contact(): void {
    const message = t('Voulez-vous compléter les informations pour continuer :');
    void contact(this.#page, this.id, { message });
  }
  report(): void {
    void nav.push('SignalTravel', { about: this.id }, 'instant');
  }
}
