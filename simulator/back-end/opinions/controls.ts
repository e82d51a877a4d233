// The support team at its desk, and what the driver has written about others.
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';

interface Given extends ForDriver {
  /** In HTML. */
  text?: string;
  picture?: boolean;
  state?: 'open' | 'in_progress' | 'resolved' | 'closed';
}

export function opinionControls({ opinions, files }: World, whom: Whom) {
  const ticketsOf = ({ driver }: ForDriver = {}) => {
    const { id } = whom.driver(driver);
    return opinions.tickets.filter(({ owner }) => owner === id);
  };
  return {
    tickets: ticketsOf,
    /** The support answers in the driver's newest ticket. */
    answer({ driver, text = '', picture = false, state }: Given) {
      const ticket = ticketsOf({ driver }).at(-1);
      if (!ticket) throw new Error('Ce conducteur n’a pas écrit au support.');
      const piece = picture ? files.drawn('paper', 7) : undefined;
      opinions.answerTicket(ticket.id, text, { ...(piece && { piece }), ...(state && { state }) });
    },
    /** What the driver has written about others, the newest last. */
    written({ driver }: ForDriver = {}) {
      const { id } = whom.driver(driver);
      return opinions.reviews.filter(({ sender }) => sender === id);
    },
  };
}
