// The driver's school trips by day, and the way to each of them.
import { repository } from '../../../data/repository';
import { act } from '../../../flow/act';
import { orSignInAgain, saying } from '../../../flow/errors';
import { HistoryByDay } from '../../../flow/history-by-day';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import type { DriverTravel } from '../../../records/school';
import { session } from '../../../services/session';

export class _HistoriqueKidwayState {
  readonly history: HistoryByDay<DriverTravel[]>;
  readonly #page: Page;

  constructor(page: Page<'HistoriqueKidway'>) {
    const { dateDepart } = page.needs;
    this.#page = page;
    this.history = new HistoryByDay(
      page,
      date => repository.getkidwayHistory({ conducteur: session.user?.id ?? 0, date }),
      {
        // The day as it is written, whatever its zone.
        date: dateDepart && new Stamp(dateDepart.ms),
        earliest: Stamp.of(2024, 9, 1),
        keeps: true,
        rests: true,
        isBounded: true,
      },
    );
  }

  open = async ({ id = 0 }: DriverTravel): Promise<void> => {
    const found = await act(this.#page, 'trip', () => repository.getOneTripInfo({ tripId: id }), {
      givesUp: true,
      failed: orSignInAgain(saying(t('Une erreur est survenue. Veuillez réessayer.'))),
    });
    if (found) void nav.push('DriverTrajetDetails', { trip: found.answer });
  };
}
