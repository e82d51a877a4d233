// One conversation in the inbox.
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import type { Found } from '../../../data/documents/database';
import { isRecent } from '../../../data/documents/FirebaseAPI';
import type { Chat } from '../../../data/documents/queries';
import { t } from '../../../lib/translation';
import { useOwnState } from '../../../ui/pages/Frame';
import { OtherFace } from '../chat/OtherFace';
import { timeOf } from '../times';
import { _ChatItemState } from './ChatItem.state';
import css from './Rows.module.css';
import { SwipeRow } from './SwipeRow';

interface Props {
  chat: Found<Chat>;
  driver: number;
  onArchive: (id: string) => void;
}

export const ChatItem = observer(({ chat: { id, users }, driver, onArchive }: Props) => {
  const state = useOwnState(_ChatItemState, id, users, driver);
  useEffect(() => state.follow(), [state]);
  const { newest, other, unread } = state;
  if (!newest || !isRecent(newest)) return null;
  return (
    <SwipeRow onOpen={state.open} onArchive={() => onArchive(id)}>
      <OtherFace other={other} />
      <span className={css.text}>
        <b>{other.name || '--'}</b>
        <p data-lines="1">{newest.text ?? '--'}</p>
      </span>
      <span className={css.end}>
        <time>{timeOf(newest.date)}</time>
        {unread > 0 && (
          <span className={css.count} aria-label={t('{count} non lus', { count: unread })}>
            {unread}
          </span>
        )}
      </span>
    </SwipeRow>
  );
});
