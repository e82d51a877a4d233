// The driver's rides by day, and the way to each of them.
import { repository } from '../../data/repository';
import { HistoryByDay } from '../../flow/history-by-day';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import type { DemandeCourse } from '../../records/ride';

export class _CoursesState {
  readonly history: HistoryByDay<DemandeCourse[]>;

  constructor(page: Page) {
    this.history = new HistoryByDay(page, date => repository.historiqueCourseByDate({ date }));
  }

  open(travelRequest: DemandeCourse): void {
    if (travelRequest.passager) void nav.push('DetailsCourses', { travelRequest, back: true });
    else void nav.push('PickupDetails', { travelRequest, fromHistory: true });
  }
}
