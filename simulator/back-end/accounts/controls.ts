// The platform's reviewer: who can sign in, the account's papers and rights, and the end of a session.
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';
import { DEMO_ACCOUNTS, PASSWORD } from './demo';
import type { Account, PhotoKind, PhotoState } from './world';

type Flag = 'eligible' | 'eligibleFrom' | 'subscribed' | 'online' | 'kidway' | 'radius' | 'rating';

export function accountControls({ sessions, vehicles }: World, whom: Whom) {
  return {
    /** Who can sign in, and with which password. */
    demo: () => ({ accounts: DEMO_ACCOUNTS, password: PASSWORD }),
    set({ driver, ...flags }: ForDriver & Partial<Pick<Account, Flag>>) {
      Object.assign(whom.driver(driver), flags);
    },
    reviewPhoto: ({ driver, photo, state }: ForDriver & { photo: PhotoKind; state: PhotoState }) =>
      vehicles.reviewPhoto(whom.driver(driver).id, photo, state),
    /** Every session of the driver ends: the back end answers with this status from now on. */
    revokeTokens: ({ driver, status }: ForDriver & { status?: 401 | 403 | 498 } = {}) =>
      sessions.end(whom.driver(driver).id, status),
  };
}
