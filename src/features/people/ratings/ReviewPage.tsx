// The page on which the driver rates one party of a trip or rental: who asks, what it was about, then stars and words.
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { nav } from '../../../flow/navigator';
import { t } from '../../../lib/translation';
import { session } from '../../../services/session';
import { Face } from '../../../ui/cards/Face';
import { Button, ButtonRow } from '../../../ui/fields/Button';
import { Field } from '../../../ui/fields/Field';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { Stars } from '../../../ui/fields/Stars';
import { Column } from '../../../ui/pages/Column';
import { Empty } from '../../../ui/pages/Outcome';
import { Spinner } from '../../../ui/pages/Spinner';
import { TopBar } from '../../../ui/pages/TopBar';
import type { Review } from './Review';
import css from './ReviewPage.module.css';
import { ReviewUnknown, AlreadyReviewed } from './ReviewStatus';

/** For a notice that does not say whom it is about. */
export const Unreadable = observer(() => (
  <main>
    <TopBar />
    <Empty text={t('Une erreur est survenue.')} />
  </main>
));

interface Props {
  title?: string;
  question: string;
  about: ReactNode;
  heading: string;
  who: ReactNode;
  review: Review;
  hint: string;
  /** Whether words above the field say what it is for. */
  isLabelled?: boolean;
  onShare: () => void;
  /** Stands in place of the buttons once the platform has the review; else only the way to send it is gone. */
  isTakenSaid?: boolean;
}

const Actions = observer(({ review, onShare, isTakenSaid }: Pick<Props, 'review' | 'onShare' | 'isTakenSaid'>) => {
  const { answer: isGiven, hasFailed } = review.isGiven;
  if (hasFailed) return <ReviewUnknown />;
  if (isGiven === undefined) {
    return (
      <p className={css.asking}>
        <Spinner size={20} />
      </p>
    );
  }
  if (isGiven && isTakenSaid) return <AlreadyReviewed />;
  return (
    <ButtonRow>
      <Button look="outline" onClick={() => void nav.back()}>
        {t('Retour')}
      </Button>
      {!isGiven && <GlowingCommandButton onClick={onShare}>{t('Partager')}</GlowingCommandButton>}
    </ButtonRow>
  );
});

export const ReviewPage = observer((props: Props) => {
  const { title, question, about, heading, who, review, hint, isLabelled = false, ...actions } = props;
  return (
    <main>
      <TopBar {...(title && { title })} onBack={() => void nav.back()} />
      <Column className={css.content} data-labelled={isLabelled}>
        <div className={css.driver}>
          <Face className={css.photo} address="/me/avatar" />
          <p>
            <b>{session.user?.firstname}</b>
            {question}
          </p>
        </div>
        {about}
        <h2>{heading}</h2>
        <div className={css.rated}>
          {who}
          <Stars value={review.rating} onRatingChanged={review.rate} />
        </div>
        <Field className={css.comment} entry={review.comment} label={t('Votre avis')} lines={5} placeholder={hint} />
        <Actions review={review} {...actions} />
      </Column>
    </main>
  );
});
