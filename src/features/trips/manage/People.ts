// Who the people of an open trip are. Each of them, and each VIP mark, is asked for once, however often they are drawn.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../../data/repository';
import type { UserDetailsObject } from '../../../records/statistics';

export class VipMark {
  isComing = true;
  /** Nobody is one without a yes of the platform. */
  isVip = false;

  constructor(idConducteur: number) {
    makeAutoObservable(this, {}, { autoBind: true });
    repository.verifyVipByUser({ idConducteur }).then(
      ({ Done }) => this.take(Done),
      (error: unknown) => {
        console.warn(`Whether somebody is a VIP is not known. ${String(error)}`);
        this.take(false);
      },
    );
  }
  private take(isVip: boolean): void {
    this.isVip = isVip;
    this.isComing = false;
  }
}

export class Traveller {
  readonly id: number;
  readonly #trip: number;
  /** None on the way, and none when they cannot be had. */
  details: UserDetailsObject | undefined;
  isComing = true;
  vip: VipMark | undefined;

  constructor(id: number, idTrajet: number) {
    this.id = id;
    this.#trip = idTrajet;
    makeAutoObservable(this, { details: observableRef, vip: observableRef }, { autoBind: true });
    this.ask();
  }
  ask(): void {
    this.isComing = true;
    repository.getPersonDetailsWithPlace({ id: this.id, idTrajet: this.#trip }).then(this.take, (error: unknown) => {
      console.warn(`Somebody on a trip is not shown. ${String(error)}`);
      this.take();
    });
  }
  private take(details?: UserDetailsObject): void {
    this.details = details;
    this.isComing = false;
    if (details) this.vip = new VipMark(this.id);
  }
}

export class People {
  readonly #trip: number;
  readonly #known = new Map<number, Traveller>();

  constructor(trip: number) {
    this.#trip = trip;
  }
  get(id: number): Traveller {
    const somebody = this.#known.get(id) ?? new Traveller(id, this.#trip);
    this.#known.set(id, somebody);
    return somebody;
  }
  /** For those who could not be had. */
  askAgain(): void {
    for (const somebody of this.#known.values()) if (!somebody.details && !somebody.isComing) somebody.ask();
  }
}
