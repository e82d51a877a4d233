// One notification in the inbox; a tap opens its page, or the rating that it asks for.
import { observer } from 'mobx-react-lite';
import type { Found } from '../../../data/documents/database';
import type { AppNotification } from '../../../data/documents/queries';
import { bindMarks } from '../../../lib/formats';
import { parseHtmlString } from '../../../lib/html-text';
import { t } from '../../../lib/translation';
import { Logo } from '../../../ui/pages/Logo';
import { timeOf } from '../times';
import { openNotification } from './open-notification';
import css from './Rows.module.css';
import { SwipeRow } from './SwipeRow';

interface Props {
  notification: Found<AppNotification>;
  onArchive: (id: string) => void;
}

export const NotificationSlidableItem = observer(({ notification, onArchive }: Props) => {
  const { id, text, date, seen } = notification;
  const isNew = seen === false;
  return (
    <SwipeRow isNew={isNew} onOpen={() => openNotification(notification)} onArchive={() => onArchive(id)}>
      <Logo className={css.mark} />
      <span className={css.text}>
        <b>Kavindo</b>
        <p>{bindMarks(parseHtmlString(text ?? ''))}</p>
      </span>
      <span className={css.end}>
        <time>{timeOf(date)}</time>
        {isNew && <i className={css.dot} role="img" aria-label={t('Non lu')} />}
      </span>
    </SwipeRow>
  );
});
