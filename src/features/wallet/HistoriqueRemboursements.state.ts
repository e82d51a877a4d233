// The platform's transfers to the driver by day.
import { repository } from '../../data/repository';
import { HistoryByDay } from '../../flow/history-by-day';
import type { Page } from '../../flow/page';
import { Stamp } from '../../lib/stamp';
import type { TransactionRemboursement } from '../../records/money';

export class _HistoriqueRemboursementsState {
  readonly history: HistoryByDay<TransactionRemboursement[]>;

  constructor(page: Page) {
    const options = { earliest: Stamp.of(2024, 9, 1), keeps: true, hasPlainWheels: true };
    this.history = new HistoryByDay(page, repository.getVirementsByDate, options);
  }

  get isEmpty(): boolean {
    return !this.history.reading.answer?.length;
  }
}
