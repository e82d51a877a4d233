// The platform's time: rides are paid by the minute, and a phone's own clock may be wrong by hours.

/** How far the phone's clock is ahead, in ms. */
let ahead = 0;
let isHeard = false;
/** A difference that may lie in the reply's way as well. */
const SMALL = 120_000;

export const platformNow = (phone = Date.now()): number => phone - ahead;
/** Whether that is more than what the phone's own clock says. */
export const isPlatformTime = (): boolean => isHeard;

/** Compares the phone's clock with the date of a reply, if it has one. */
export function hearPlatform(date: string | null, phone: number): void {
  const difference = phone - Date.parse(date ?? '');
  isHeard ||= !Number.isNaN(difference);
  if (Math.abs(difference - ahead) > SMALL) ahead = Math.abs(difference) > SMALL ? difference : 0;
}
