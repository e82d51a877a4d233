// Tells the platform where the driver is; works in every context of the app.
import { backgroundHttp, positionUpdate } from '../../data/background';
import type { PositionReport } from '../../data/background';
import { intervals } from '../../data/store/intervals';
import { HttpFailure, request } from '../../data/http';
import type { Place } from '../../lib/distance';
import { clock } from '../../phone/clock';

/** A position as far as the platform wants to know it; both in degrees. */
export interface Bearing extends Place {
  heading: number;
  headingAccuracy: number;
}
/** The parts of the app that report the position. */
export type Uploader = 'detailscours' | 'collect-click' | 'kids' | 'navette' | 'MyTaskHandler' | 'workmanger';

/** The platform expects the heading less its accuracy under the name of the accuracy. */
const positionReport = (
  { latitude, longitude, heading, headingAccuracy }: Bearing,
  type?: Uploader,
): PositionReport => ({
  lieu: { latitude, longitude, nom: '', headingAccuracy: heading - headingAccuracy },
  ...(type && { type }),
});

/**
 * Sends one report for the signed-in driver, and tells whether it has arrived. A failure is no matter for them: the next
 * report follows soon, or `missed` sees to another try.
 */
export async function updatePosition(fix: Bearing, type?: Uploader, missed?: () => void): Promise<boolean> {
  try {
    const http = await backgroundHttp();
    if (!http) return false;
    await request(positionUpdate, [positionReport(fix, type)], http);
    return true;
  } catch (error) {
    console.warn(`The position is not reported. ${String(error)}`);
    if (error instanceof HttpFailure && error.isLost) missed?.();
    return false;
  }
}

export const PACE = 30_000;
/** For 30 seconds from then on this context knows without asking the store that no report is due. */
let reported = 0;
/** How long that still holds. */
export const untilNextReport = (): number => Math.max(0, PACE - Math.abs(clock.now() - reported));

/** Sends a report unless one went out less than 30 seconds ago, from wherever in the app; tells whether it has arrived. */
export async function updatePositionIfDue(fix: Bearing, type: Uploader, missed?: () => void): Promise<boolean> {
  if (untilNextReport() > 0 || !(await intervals.shouldUpdatePosition())) {
    // That one may have been lost, before a restart of the app, too.
    missed?.();
    return false;
  }
  reported = clock.now();
  // Before the upload: the next position comes while this one is still on its way.
  await intervals.updateLastExecutionTime();
  return updatePosition(fix, type, missed);
}
