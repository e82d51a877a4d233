// What follows every successful sign-in: the driver's session begins, and the home shell takes the place of all pages.
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import { profileProvider } from '../../holders/ProfileProvider';
import { userProvider } from '../../holders/UserProvider';
import type { TYPE_OF_START } from '../../lib/kinds';
import type { User } from '../../records/account';
import { session } from '../../services/session';

/** `withCode` opens the home shell while a new member has not been asked for a referral code yet. */
export async function enter(user: User, withCode: TYPE_OF_START): Promise<void> {
  await session.start(user);
  await repository.setOnlineStatus(false);
  void userProvider.askAhead();
  void profileProvider.init();
  const isCodeDue = await repository.getCodeParrainageUi();
  void nav.clearTo('HomePage', { start: isCodeDue ? withCode : 'LOGIN' });
}
