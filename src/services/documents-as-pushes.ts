// Where the phone gets no push messages, the platform's notification documents stand in for them: each push tells of one.
import { reaction } from 'mobx';
import { liveQuery } from '../data/documents/database';
import type { Found } from '../data/documents/database';
import { queries } from '../data/documents/queries';
import type { AppNotification } from '../data/documents/queries';
import type { PushMessage } from '../phone/push';
import { visibility } from '../phone/visibility';
import { showPush } from './push-notices';
import { session } from './session';

const asPush = ({ id, type, secondTypeNotif, text, data }: Found<AppNotification>): PushMessage => ({
  notification: { title: 'Kavindo', body: text ?? '' },
  data: {
    type_alert: 'notifcation',
    data: JSON.stringify({ type, secondTypeNotif, data: { ...data, docId: id } }),
  },
});

/** Those that come from now on, the oldest first. Ride offers have roads of their own. */
function follow(driver: number, take: (push: PushMessage) => void): () => void {
  let last: number | undefined;
  return liveQuery(queries.newestNotifications(driver, 5), { isWhole: true }).listen(found => {
    const before = last ?? Infinity;
    last = Math.max(last ?? 0, ...found.map(({ date }) => Number(date)));
    for (const notification of found.toReversed()) {
      if (Number(notification.date) <= before || notification.secondTypeNotif === 'nouvelle_course') continue;
      const push = asPush(notification);
      take(push);
      showPush(push, visibility.visible()).catch(error =>
        console.warn(`A notification is not shown. ${String(error)}`),
      );
    }
  });
}

export function followDocuments(take: (push: PushMessage) => void): void {
  let stop = () => {};
  reaction(
    () => session.user?.id,
    driver => {
      stop();
      stop = driver === undefined ? () => {} : follow(driver, take);
    },
    { fireImmediately: true },
  );
}
