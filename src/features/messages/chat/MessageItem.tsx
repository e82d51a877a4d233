// One message of a conversation, with its time and how far it has come.
import { CircleCheck, Clock } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { Found } from '../../../data/documents/database';
import type { Message } from '../../../data/documents/queries';
import { t } from '../../../lib/translation';
import { Bubble } from '../../../ui/cards/Bubble';
import { MapPreview } from '../MapPreview';
import { timeOf } from '../times';
import css from './InboxItem.module.css';

const Way = observer(({ message: { isPending, seen }, isOwn }: { message: Found<Message>; isOwn: boolean }) => {
  // Somebody else's waits only for the mark that it was read.
  if (isPending && isOwn) return <Clock role="img" aria-label={t("En cours d'envoi")} />;
  return <CircleCheck role="img" aria-label={seen ? t('Lu') : t('Envoyé')} className={seen ? css.seen : undefined} />;
});

export const MessageItem = observer(({ message, driver }: { message: Found<Message>; driver: number }) => {
  const { sender, text, date, localisation } = message;
  const isOwn = sender === driver;
  return (
    <Bubble
      isOwn={isOwn}
      foot={
        <>
          <time>{timeOf(date)}</time>
          <Way message={message} isOwn={isOwn} />
        </>
      }
    >
      {localisation ? <MapPreview place={localisation} /> : text}
    </Bubble>
  );
});
