// Who the people of an open trip are. Each of them, and each VIP mark, is asked for once, however often they are drawn.
import { repository } from '../../../data/repository';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import type { UserDetailsObject } from '../../../records/statistics';

/** Nobody is a VIP without a yes of the platform. */
export const readVip = (page: Page, idConducteur: number): Reading<boolean> =>
  new Reading(page, async () => (await repository.verifyVipByUser({ idConducteur })).Done);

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
    const ask = () => repository.getPersonDetailsWithPlace({ id, idTrajet: this.#trip });
    const somebody = this.#known.get(id) ?? {
      id,
      details: new Reading(this.#page, ask),
      vip: readVip(this.#page, id),
    };
    this.#known.set(id, somebody);
    return somebody;
  }
  askAgain(): void {
    for (const { details } of this.#known.values()) if (details.hasFailed) void details.load();
  }
}
