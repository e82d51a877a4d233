// The reviews of a driver: received ones by who has written them, written ones by whom they are about.
import { Star } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import type { Avis } from '../../records/statistics';
import { ReviewCard } from '../../ui/cards/ReviewCard';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import { LongList } from '../../ui/pages/LongList';
import { Empty, Loading } from '../../ui/pages/Outcome';
import css from './Reviews.module.css';
import { ReviewsState } from './Reviews.state';

const levelOf = (rating: number) => (rating >= 4.5 ? 'best' : rating >= 3.5 ? 'good' : rating >= 2.5 ? 'fair' : 'poor');

const Review = observer(({ review, isWritten }: { review: Avis; isWritten: boolean }) => {
  const date = review.dateAvis && Stamp.parse(review.dateAvis);
  const rating = review.rating ?? 0;
  return (
    <ReviewCard
      about={isWritten ? review.receiver : review.sender}
      written={date && date.format('fr-FR', { day: '2-digit', month: 'short', year: 'numeric' })}
      text={review.avis}
    >
      <span className={css.rating} data-level={levelOf(rating)}>
        <Star aria-hidden />
        {rating}/5
      </span>
    </ReviewCard>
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
      <LongList items={answer} height={150}>
        {(review, index) => <Review key={review.id ?? index} review={review} isWritten={isWritten} />}
      </LongList>
    </>
  );
});
