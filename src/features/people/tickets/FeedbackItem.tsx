// One ticket in the list; a tap anywhere opens it.
import { ImageOff } from 'lucide-react';
import type { FeedBack } from '../../../records/ticket';
import { Picture } from '../../../ui/cards/Picture';
import css from './FeedbackItem.module.css';
import { hourText } from './hour-text';
import { StatusBadge } from './StatusBadge';

export const FeedbackItem = ({ ticket, onOpen }: { ticket: FeedBack; onOpen: (ticket: FeedBack) => void }) => {
  const { link, dateHeure, description, status } = ticket;
  return (
    <button type="button" className={css.ticket} onClick={() => onOpen(ticket)}>
      {link && (
        <Picture
          className={css.picture}
          address={link}
          alt=""
          before="ring"
          placeholder={<ImageOff className={css.broken} />}
        />
      )}
      {dateHeure && <time className={css.time}>{hourText(dateHeure.toLocal())}</time>}
      <span className={css.description}>{description}</span>
      <StatusBadge status={status} />
    </button>
  );
};
