// The reviews of a driver: received ones by who has written them, written ones by whom they are about.
import { Star, UserRound } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { couperTexteAvecTailleMax } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import type { Avis } from '../../records/statistics';
import { Picture } from '../../ui/cards/Picture';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import { Empty, Loading } from '../../ui/pages/Outcome';
import css from './Reviews.module.css';
import { ReviewsState } from './Reviews.state';

const levelOf = (rating: number) => (rating >= 4.5 ? 'best' : rating >= 3.5 ? 'good' : rating >= 2.5 ? 'fair' : 'poor');

const Review = observer(({ review, isWritten }: { review: Avis; isWritten: boolean }) => {
  const about = isWritten ? review.receiver : review.sender;
  // Nobody reads about members who have left.
  if (!about?.active) return null;
  const { firstname, lastname } = about.personne ?? {};
  const name = [firstname, lastname && `${lastname.slice(0, 1)}.`].filter(Boolean).join(' ');
  const date = review.dateAvis && Stamp.parse(review.dateAvis);
  const rating = review.rating ?? 0;
  return (
    <article className={css.review}>
      <header>
        <span className={css.face}>
          <Picture address={about.profile} alt="" placeholder={<UserRound aria-hidden />} />
        </span>
        <p>
          <b>{couperTexteAvecTailleMax(name, 20)}</b>
          {date && date.format('fr-FR', { day: '2-digit', month: 'short', year: 'numeric' })}
        </p>
        <span className={css.rating} data-level={levelOf(rating)}>
          <Star aria-hidden />
          {rating}/5
        </span>
      </header>
      {review.avis && <p className={css.comment}>{review.avis}</p>}
    </article>
  );
});

const countText = (count: number, isWritten: boolean) => {
  if (count === 1) return isWritten ? t('1 avis émis') : t('1 avis reçu');
  return isWritten ? t('{count} avis émis', { count }) : t('{count} avis reçus', { count });
};

export const Reviews = observer(({ isWritten = false }: { isWritten?: boolean }) => {
  const { answer, hasFailed } = useOwnState(ReviewsState, usePage(), isWritten).reading;
  if (hasFailed) return <Empty text={t('Une erreur est survenue.')} />;
  if (!answer) return <Loading />;
  if (answer.length === 0) return <Empty text={isWritten ? t('Aucun avis émis.') : t('Aucun avis reçu.')} />;
  return (
    <>
      <p className={css.count}>{countText(answer.length, isWritten)}</p>
      {answer.map((review, index) => (
        <Review key={review.id ?? index} review={review} isWritten={isWritten} />
      ))}
    </>
  );
});
