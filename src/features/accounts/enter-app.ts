// What follows every successful sign-in: the driver's session begins, and the home shell takes the place of all pages.
import { remembered } from '../../data/store/remembered';
import { nav } from '../../flow/navigator';
import type { TYPE_OF_START } from '../../lib/kinds';
import type { User } from '../../records/account';
import { session } from '../../services/session';

/** `withCode` opens the home shell while a new member has not been asked for a referral code yet. */
export async function enterApp(user: User, withCode: TYPE_OF_START): Promise<void> {
  await remembered.setOnlineStatus(false);
  await session.start(user);
  const isCodeDue = await remembered.getCodeParrainageUi();
  void nav.clearTo('HomePage', { start: isCodeDue ? withCode : 'LOGIN' });
}
