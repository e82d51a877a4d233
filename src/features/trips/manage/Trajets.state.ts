// The driver's carpool trips by day with their alerts, and the way to each trip.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { send } from '../../../flow/errand';
import { sayingPlainly } from '../../../flow/errors';
import { HistoryByDay } from '../../../flow/history-by-day';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { after } from '../../../flow/repeat';
import { showWalletDialog } from '../../../tasks/wallet-question';
import { researchProvider } from '../../../holders/ResearchProvider';
import { t } from '../../../lib/translation';
import type { Alert, Travel } from '../../../records/trip';
import { alertDeletion } from '../../../services/errands/trips';

export const deletedText = () => t('Votre alerte est supprimée avec succès');

interface Day {
  trips: Travel[];
  /** They are the same on every day. */
  alerts: Alert[];
}

async function loadDay(date: string): Promise<Day> {
  const { trajetConducteur: trips } = await repository.getTrajetsCovoiturageByDate({ date });
  return { trips, alerts: await repository.fetchAlerts() };
}

export class _TrajetsState {
  readonly history: HistoryByDay<Day>;
  isDeletionShown = false;
  readonly #page: Page<'Trajets'>;
  #stopHiding = () => {};

  constructor(page: Page<'Trajets'>) {
    this.#page = page;
    this.history = new HistoryByDay(page, loadDay, { ...page.needs, hasPlainWheels: true });
    makeAutoObservable(this, { history: false }, { autoBind: true });
  }

  get isEmpty(): boolean {
    const { trips = [], alerts = [] } = this.history.reading.answer ?? {};
    return trips.length + alerts.length === 0;
  }

  async open(trip: Travel): Promise<void> {
    const isForWallet = await showWalletDialog(this.#page);
    if (!this.#page.open) return;
    if (isForWallet) return void nav.push('Wallet');
    researchProvider.setSelectedTravel(trip);
    void nav.push('TrajetDetails', { count: trip.vues }, 'instant');
  }

  async deleteAlert({ id = 0 }: Alert): Promise<void> {
    const given = { id };
    await send(this.#page, alertDeletion, given, {
      failed: sayingPlainly(t('Une erreur est survenue lors de la suppression.')),
      succeeded: this.confirmDeletion,
    });
  }
  private confirmDeletion(): void {
    this.isDeletionShown = true;
    this.#stopHiding();
    this.#stopHiding = after(this.#page, 3000, () => (this.isDeletionShown = false));
    void this.history.load();
  }
}
