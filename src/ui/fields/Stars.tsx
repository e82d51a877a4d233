// A rating of one to five stars: to give, or only to read. A lit star is amber, any other one grey, and an outline where nobody taps it.
import { Star } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import css from './Stars.module.css';

const five = [1, 2, 3, 4, 5];

interface Props {
  /** 0 for none. */
  value: number;
  /** Makes them stars to tap. */
  onRatingChanged?: (value: number) => void;
}

export const Stars = observer(({ value, onRatingChanged }: Props) => {
  if (!onRatingChanged) {
    return (
      <span className={css.stars} role="img" aria-label={t('{value} sur 5', { value })}>
        {five.map(star => (
          <Star key={star} data-lit={value >= star} />
        ))}
      </span>
    );
  }
  return (
    <div className={css.stars} role="group" aria-label={t('Votre note')}>
      {five.map(star => (
        <button
          key={star}
          type="button"
          aria-label={t('{value} sur 5', { value: star })}
          aria-pressed={value === star}
          onClick={() => onRatingChanged(star)}
        >
          <Star data-lit={value >= star} />
        </button>
      ))}
    </div>
  );
});
