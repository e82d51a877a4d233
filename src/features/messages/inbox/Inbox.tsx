// The inbox: notifications and conversations, one tab each.
import { Bell, MessageCircle, Trash2 } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { t } from '../../../lib/translation';
import { useOwnState } from '../../../ui/pages/Frame';
import { LongList } from '../../../ui/pages/LongList';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { Empty, Loading } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { Scroller } from '../../../ui/pages/Scroller';
import { Tabs } from '../../../ui/pages/Tabs';
import { BarButton, TopBar } from '../../../ui/pages/TopBar';
import { ChatItem } from './ChatItem';
import css from './Inbox.module.css';
import { _InboxState } from './Inbox.state';
import { NotificationSlidableItem } from './NotificationSlidableItem';

type Props = { state: _InboxState };

/** Tells when the driver comes near the end of the list. */
function End({ onNear }: { onNear: () => void }) {
  const end = useRef<HTMLLIElement>(null);
  useEffect(() => {
    const look = (entries: IntersectionObserverEntry[]) => entries.some(entry => entry.isIntersecting) && onNear();
    const watch = new IntersectionObserver(look, { scrollMargin: '1000px' });
    watch.observe(end.current!);
    return () => watch.disconnect();
  }, [onNear]);
  return <li ref={end} aria-hidden />;
}

const Notifications = observer(({ state: { notifications, archiveNotification } }: Props) => {
  const { shown, more } = notifications;
  if (!shown) return <Loading />;
  if (shown.length === 0) return <Empty text={t('Aucune notification.')} />;
  return (
    <Scroller>
      <ul>
        <LongList items={shown} height={77}>
          {notification => (
            <NotificationSlidableItem
              key={notification.id}
              notification={notification}
              onArchive={archiveNotification}
            />
          )}
        </LongList>
        <End key={shown.length} onNear={more} />
      </ul>
    </Scroller>
  );
});

const Messages = observer(({ state: { chats: reading, driver, archiveChat } }: Props) => {
  const { answer: chats, hasFailed } = reading;
  if (hasFailed) return null;
  if (!chats) return <Loading />;
  if (chats.length === 0) return <Empty text={t('Aucune discussion.')} />;
  return (
    <Scroller>
      <ul>
        {chats.map(chat => (
          <ChatItem key={chat.id} chat={chat} driver={driver} onArchive={archiveChat} />
        ))}
      </ul>
    </Scroller>
  );
});

const tabs = {
  notifications: { Icon: Bell, title: 'Notifications', Content: Notifications },
  messages: { Icon: MessageCircle, title: 'Messages', Content: Messages },
} as const;

export default observer(({ page }: ScreenProps<'Inbox'>) => {
  const state = useOwnState(_InboxState, page);
  useEffect(() => state.start(), [state]);
  return (
    <ConnectionGuard>
      <main>
        <TopBar title={t('Boîte de réception')}>
          <BarButton className={css.bin} label={t('Tout supprimer')} icon={Trash2} onClick={state.removeAll} />
        </TopBar>
        <Tabs tabs={tabs} selected={state.tab} onSelect={state.select} given={{ state }} />
      </main>
    </ConnectionGuard>
  );
});
