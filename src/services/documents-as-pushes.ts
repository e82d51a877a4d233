// Where the phone gets no push messages, the platform's notification documents stand in for them: each push tells of one.
import { reaction } from 'mobx';
import { liveQuery, once } from '../data/documents/database';
import type { Found } from '../data/documents/database';
import { queries } from '../data/documents/queries';
import type { AppNotification } from '../data/documents/queries';
import { change } from '../data/store/keys';
import type { PushMessage } from '../phone/service-worker';
import { visibility } from '../phone/visibility';
import { work } from '../phone/work';
import { isOld } from './offers/messages';
import { showPush } from './push-notices';
import { session } from './session';

const asPush = ({ id, type, secondTypeNotif, text, data, date }: Found<AppNotification>): PushMessage => ({
  notification: { title: 'Kavindo', body: text ?? '' },
  data: {
    type_alert: 'notifcation',
    data: JSON.stringify({ type, secondTypeNotif, data: { ...data, docId: id } }),
  },
  // An app that has rested hears of it only now: it came long ago, whatever the phone's own clock says.
  ...(isOld({ date }) && { at: 0 }),
});

const newest = (driver: number) => queries.newestNotifications(driver, 5);

/**
 * Those of which the phone has not told its driver yet, whether the app was open or closed: the oldest first. Ride offers have
 * roads of their own. They are known by their ids: one that is dated ahead of its time stays the newest for long.
 */
async function takeNews(found: Found<AppNotification>[]): Promise<PushMessage[]> {
  const ids = found.map(({ id }) => id);
  // On a phone that knows none yet, all of them may be old.
  let known = ids;
  await change('known_notifications', (before = ids) => {
    known = before;
    return [...before.filter(id => !ids.includes(id)), ...ids].slice(-100);
  });
  return found
    .filter(({ id, secondTypeNotif }) => !known.includes(id) && secondTypeNotif !== 'nouvelle_course')
    .toReversed()
    .map(asPush);
}

const follow = (driver: number, tell: (push: PushMessage) => void): (() => void) =>
  liveQuery(newest(driver), { isWhole: true }).listen(async found => {
    for (const push of await takeNews(found)) {
      tell(push);
      showPush(push, visibility.visible()).catch(error =>
        console.warn(`A notification is not shown. ${String(error)}`),
      );
    }
  });

/** What a look for news posts. */
export async function postNews(driver: number): Promise<void> {
  for (const push of await takeNews(await once(newest(driver)))) await showPush(push, false);
}

export function followDocuments(tell: (push: PushMessage) => void): void {
  let stop = () => {};
  reaction(
    () => session.user?.id,
    driver => {
      stop();
      work.lookOut(driver !== undefined);
      stop = driver === undefined ? () => {} : follow(driver, tell);
    },
    { fireImmediately: true },
  );
}
