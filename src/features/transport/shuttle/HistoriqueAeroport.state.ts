// The driver's airport rides by day, and the way to each of them.
import { repository } from '../../../data/repository';
import { HistoryByDay } from '../../../flow/history-by-day';
import type { Page } from '../../../flow/page';
import { openShuttle } from '../../../tasks/shuttle';
import { Stamp } from '../../../lib/stamp';
import type { AeroportTravel } from '../../../records/shuttle';
import { session } from '../../../services/session';

export class _HistoriqueAeroportState {
  readonly history: HistoryByDay<AeroportTravel[]>;
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    this.history = new HistoryByDay(
      page,
      date => repository.getAeroportByDate({ conducteur: session.user?.id ?? 0, date }),
      { earliest: Stamp.of(2024, 9, 1), isBounded: true },
    );
  }

  open = ({ id = 0 }: AeroportTravel): void => void openShuttle(this.#page, id);
}
