// The driver's figures, each asked for by itself: one that is slow, or fails, holds up none of the others.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { Stamp } from '../../lib/stamp';
import { connectivity } from '../../phone/connectivity';
import type { Json } from '../../records/codec';
import type { StatistiqueMonthVtc } from '../../records/statistics';

const totals = {
  distance: repository.vtcTotalDistance,
  courses: repository.vtcTotalCourse,
  gains: repository.fetchGains,
  carbon: repository.fetchCarbon,
  percu: repository.sommeTotalePercue,
  bonus: repository.totalBonusWeek,
} satisfies Record<string, () => Promise<Json | undefined>>;
export type Total = keyof typeof totals;

export type Measure = 'chiffreAffaire' | 'nbreTotal';

export class _DashboardPageState {
  year = Stamp.local().year;
  isChoosing = false;
  readonly totals: Readonly<Record<Total, Reading<Json | undefined>>>;
  readonly months: Readonly<Record<Measure, Reading<StatistiqueMonthVtc[]>>>;

  constructor(page: Page) {
    makeAutoObservable(this, { totals: false, months: false }, { autoBind: true });
    const read = ([name, ask]: [string, () => Promise<Json | undefined>]) => [name, new Reading(page, ask)];
    this.totals = Object.fromEntries(Object.entries(totals).map(read));
    const months = () => new Reading(page, () => repository.statistiqueMonthVtc({ annee: this.year }));
    this.months = { chiffreAffaire: months(), nbreTotal: months() };
    page.untilClosed(connectivity.watch(online => online && this.load()));
  }

  choose(isChoosing: boolean): void {
    this.isChoosing = isChoosing;
  }
  setYear(year: number): void {
    this.year = year;
    this.isChoosing = false;
    this.load();
  }
  private load(): void {
    for (const reading of [...Object.values(this.totals), ...Object.values(this.months)]) void reading.load();
  }
}

/** As the platform says it, in plain digits; nothing while there is no answer. */
export function totalText({
  answer,
  hasFailed,
}: Pick<Reading<Json | undefined>, 'answer' | 'hasFailed'>): string | undefined {
  if (hasFailed) return '--';
  if (answer === undefined || answer === null) return undefined;
  if (typeof answer === 'number') return answer.toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 });
  return typeof answer === 'string' ? answer : JSON.stringify(answer);
}

/** A value for each month from January on, and what they add up to; no sum where nothing is known of the year. */
export function yearOf(
  months: readonly StatistiqueMonthVtc[] = [],
  measure: Measure,
): { values: number[]; sum?: number } {
  const values = Array.from({ length: 12 }, () => 0);
  if (months.length === 0) return { values };
  for (const month of months) if (month.mois >= 1 && month.mois <= 12) values[month.mois - 1] = month[measure];
  return { values, sum: values.reduce((sum, value) => sum + value) };
}
