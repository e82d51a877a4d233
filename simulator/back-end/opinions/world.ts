// What people write about each other, and to the support team.
import type { Account } from '../accounts/world';
import { iso, refuse } from '../core';
import type { JsonObject } from '../core';
import type { World } from '../world';

export interface Review {
  id: number;
  sender: number;
  text: string;
  stars: number;
  /**
   * Milliseconds. Set even when isUndated is true, since the lists are sorted by it.
   */
  at: number;
  /** The platform lacks the date of some old ones. */
  isUndated?: boolean;
  /** The person who is judged; an agency is not. */
  receiver?: number;
  trip?: number;
  rental?: number;
}
interface Answer {
  byAgent: boolean;
  text: string;
  at: number;
  /** A picture that the support team has added. */
  piece?: string;
}
interface Ticket {
  id: number;
  owner: number;
  text: string;
  picture?: string;
  at: number;
  state: 'open' | 'in_progress' | 'resolved' | 'closed';
  answers: Answer[];
}

/**
 * What may accompany an answer of the support team: the state goes to the ticket, the rest to the
 * answer itself.
 */
type Settled = Partial<Pick<Ticket, 'state'> & Pick<Answer, 'at' | 'piece'>>;

/**
 * Both lists live in this closure and are also handed out as they are, so routes, controls and
 * seed read the same arrays that the methods below change.
 */
export function createOpinions({ core, files, accounts }: World) {
  const reviews: Review[] = [];
  const tickets: Ticket[] = [];

  const reviewRecord = ({ id, text, stars, at, isUndated, sender, receiver, trip }: Review): JsonObject => {
    // Gives undefined both for a missing id and for an account that no longer exists, and the
    // record then shows null for that person while idSender keeps the number.
    const of = (id: number | undefined) => (id === undefined ? undefined : accounts.all.get(id));
    const [author, judged] = [of(sender), of(receiver)];
    return {
      id,
      avis: text,
      rating: stars,
      visible: true,
      idSender: sender,
      idReceiver: receiver ?? null,
      idTrajet: trip ?? null,
      dateAvis: isUndated ? null : iso(at),
      personne: author ? accounts.personRecord(author) : null,
      sender: author ? accounts.publicProfile(author) : null,
      receiver: judged ? accounts.publicProfile(judged) : null,
    };
  };
  // A ticket of somebody else gets the same 404 as one that does not exist. The id may come as
  // text from a query, hence the conversion.
  const ownTicket = (owner: Account, id: unknown): Ticket =>
    tickets.find(ticket => ticket.id === Number(id) && ticket.owner === owner.id) ??
    refuse(404, 'Ce ticket n’existe pas.');

  return {
    reviews,
    tickets,
    reviewRecord,
    review: (given: Omit<Review, 'id' | 'at'> & Partial<Review>) => {
      // The integer test also catches NaN, which a missing or unreadable rating becomes.
      if (!Number.isInteger(given.stars) || given.stars < 1 || given.stars > 5)
        refuse(400, 'Veuillez choisir une note.');
      // Absent fields count as equal, so somebody can judge a person once per trip, once per
      // rental, and once without naming either.
      const again = reviews.some(
        other =>
          other.sender === given.sender &&
          other.receiver === given.receiver &&
          other.trip === given.trip &&
          other.rental === given.rental,
      );
      if (again) refuse(409, 'Vous avez déjà donné votre avis.');
      // The given fields come last, which lets the seed set a date in the past.
      reviews.push({ id: core.nextId(), at: core.now(), ...given });
      const judged = given.receiver === undefined ? undefined : accounts.all.get(given.receiver);
      if (!judged) return;
      // A running average, rounded to whole stars each time: 4 from 3 votes and a new 1 give 13 /
      // 4, so 3. The old count is needed here, so votes may go up only afterwards. With no votes
      // yet, the first review alone decides.
      judged.rating = Math.round((judged.rating * judged.votes + given.stars) / (judged.votes + 1));
      judged.votes += 1;
    },
    // Newest first. The sorting works on a copy, as the stored order is the order of writing.
    reviewRecords: (wanted: (review: Review) => boolean) =>
      reviews
        .filter(wanted)
        .toSorted((a, b) => b.at - a.at)
        .map(reviewRecord),

    ownTicket,
    ticketRecord: (of: Ticket): JsonObject => ({
      id: of.id,
      description: of.text,
      codeImage: of.picture ?? null,
      dateHeure: iso(of.at),
      status: of.state,
      responses: of.answers.map(({ byAgent, text, at, piece }) => ({
        owner: byAgent ? 'AGENT' : 'OWNER',
        response: text,
        responseAt: iso(at),
        ...(piece && { piece: files.address(piece) }),
      })),
      assignedTo: of.answers.some(answer => answer.byAgent) ? 'Support' : null,
      link: files.address(of.picture),
    }),
    // Fields in more override the defaults, which is how the seed fixes an id or a date.
    openTicket: (owner: Account, text: string, picture?: string, more: Partial<Ticket> = {}): Ticket => {
      const made: Ticket = {
        id: core.nextId(),
        owner: owner.id,
        text,
        picture,
        at: core.now(),
        state: 'open',
        answers: [],
        ...more,
      };
      tickets.push(made);
      return made;
    },
    // Only a closed ticket refuses replies; a resolved one still takes them. The state stays as it
    // was.
    replyToTicket: (owner: Account, id: unknown, text: string): Ticket => {
      const of = ownTicket(owner, id);
      if (!text.trim()) refuse(400, 'Votre réponse est vide.');
      if (of.state === 'closed') refuse(409, 'Ce ticket est fermé. Rouvrez-le pour répondre.');
      of.answers.push({ byAgent: false, text, at: core.now() });
      return of;
    },
    // Changes the stored ticket in place and returns it, whatever state it was in.
    reopenTicket: (owner: Account, id: unknown): Ticket => Object.assign(ownTicket(owner, id), { state: 'open' }),
    /** The support team answers, in HTML, and perhaps settles the matter. */
    answerTicket: (id: number, text: string, { state = 'in_progress', ...more }: Settled = {}) => {
      const of = tickets.find(ticket => ticket.id === id) ?? refuse(404, 'Ce ticket n’existe pas.');
      of.answers.push({ byAgent: true, text, at: core.now(), ...more });
      // Without a state in the call this is in_progress, even for a ticket that was open or closed
      // before.
      of.state = state;
    },
  };
}
