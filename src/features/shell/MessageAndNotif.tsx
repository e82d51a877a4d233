// The bell that leads to the inbox, with the number of what is unread.
import { Bell } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import css from './MessageAndNotif.module.css';
import type { _MessageAndNotifState } from './MessageAndNotif.state';

const MessageAndNotifCount = ({ count }: { count: number }) => <span className={css.count}>{count}</span>;

export const MessageAndNotif = observer(({ unread: { count } }: { unread: _MessageAndNotifState }) => (
  <button
    type="button"
    className={css.bell}
    aria-label={count ? t('Messages et notifications, {count} non lus', { count }) : t('Messages et notifications')}
    onClick={() => void nav.push('Inbox', {}, 'slide')}
  >
    <Bell />
    {count > 0 && <MessageAndNotifCount count={count} />}
  </button>
));
