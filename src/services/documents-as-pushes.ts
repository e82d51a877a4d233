// Where the phone gets no push messages, the platform's notification documents stand in for them: each push tells of one.
import { reaction } from 'mobx';
import { liveQuery, once } from '../data/documents/database';
import type { Found } from '../data/documents/database';
import { queries } from '../data/documents/queries';
import type { AppNotification } from '../data/documents/queries';
import { change, write } from '../data/store/keys';
import type { PushMessage } from '../phone/push';
import { visibility } from '../phone/visibility';
import { work } from '../phone/work';
import { showPush } from './push-notices';
import { session } from './session';

const asPush = ({ id, type, secondTypeNotif, text, data }: Found<AppNotification>): PushMessage => ({
  notification: { title: 'Kavindo', body: text ?? '' },
  data: {
    type_alert: 'notifcation',
    data: JSON.stringify({ type, secondTypeNotif, data: { ...data, docId: id } }),
  },
});

const newest = (driver: number) => queries.newestNotifications(driver, 5);
const lastOf = (found: Found<AppNotification>[], before = 0) =>
  Math.max(before, ...found.map(({ date }) => Number(date)));

/** Those that have come since, the oldest first. Ride offers have roads of their own. */
const since = (before: number, found: Found<AppNotification>[]) =>
  found
    .filter(({ date, secondTypeNotif }) => Number(date) > before && secondTypeNotif !== 'nouvelle_course')
    .toReversed()
    .map(asPush);

function follow(driver: number, tell: (push: PushMessage) => void): () => void {
  let last: number | undefined;
  return liveQuery(newest(driver), { isWhole: true }).listen(found => {
    const pushes = since(last ?? Infinity, found);
    last = lastOf(found, last);
    // The closed app goes on from there.
    void write('last_notification_time', last);
    for (const push of pushes) {
      tell(push);
      showPush(push, visibility.visible()).catch(error =>
        console.warn(`A notification is not shown. ${String(error)}`),
      );
    }
  });
}

/** What the closed app posts: each notification once, and none that the driver has heard of while it was open. */
export async function postNews(driver: number): Promise<void> {
  const found = await once(newest(driver));
  let before = Infinity;
  await change('last_notification_time', last => {
    before = last ?? Infinity;
    return lastOf(found, last);
  });
  for (const push of since(before, found)) await showPush(push, false);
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
