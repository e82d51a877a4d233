// What one member has written about another; nobody reads about members who have left.
import type { ReactNode } from 'react';
import { couperTexteAvecTailleMax, shortName } from '../../lib/formats';
import type { UserDetailsObject } from '../../records/statistics';
import { Face } from './Face';
import css from './ReviewCard.module.css';

interface Props {
  /** Whose face and name stand there. */
  about: UserDetailsObject | undefined;
  /** Stands below the name: when it was written. */
  written?: string | undefined;
  text: string | undefined;
  /** Stands at the end of the line: the rating. */
  children: ReactNode;
}

export function ReviewCard({ about, written, text, children }: Props) {
  if (!about?.active) return null;
  const { firstname, lastname } = about.personne ?? {};
  return (
    <article className={css.review}>
      <header>
        <Face address={about.profile} />
        <p>
          <b>{couperTexteAvecTailleMax(shortName(firstname, lastname, { between: ' ' }), 20)}</b>
          {written}
        </p>
        {children}
      </header>
      {text && <p className={css.text}>{text}</p>}
    </article>
  );
}
