// Who the people of an open trip are. Each of them, and each VIP mark, is asked for once, however often they are drawn.
import { when } from 'mobx';
import { repository } from '../../../data/repository';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import type { UserDetailsObject } from '../../../records/statistics';

/** Nobody is a VIP without a yes of the platform, which is asked once there is somebody to mark. */
export const readVip = (page: Page, idConducteur: number, isThere = () => true): Reading<boolean> =>
  new Reading(page, async () => {
    await when(isThere);
    return (await repository.verifyVipByUser({ idConducteur })).Done;
  });

export interface Traveller {
  id: number;
  details: Reading<UserDetailsObject>;
  vip: Reading<boolean>;
}

export class People {
  readonly #page: Page;
  readonly #trip: number;
  readonly #known = new Map<number, Traveller>();

  constructor(page: Page, trip: number) {
    this.#page = page;
    this.#trip = trip;
  }
  get(id: number): Traveller {
    const known = this.#known.get(id);
    if (known) return known;
    const ask = () => repository.getPersonDetailsWithPlace({ id, idTrajet: this.#trip });
    const details = new Reading(this.#page, ask);
    const somebody = { id, details, vip: readVip(this.#page, id, () => details.answer !== undefined) };
    this.#known.set(id, somebody);
    return somebody;
  }
  askAgain(): void {
    for (const { details } of this.#known.values()) if (details.hasFailed) void details.load();
  }
}
