// Says that the platform has a review, or could not tell.
import { Info } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { t } from '../../../lib/translation';
import css from './ReviewStatus.module.css';

export const AlreadyReviewed = observer(() => (
  <p className={css.taken}>
    <Info aria-hidden />
    {t('Avis pris en compte')}
  </p>
));

/** Comes into view by itself: it stands above what the driver has just tapped. */
export const NoteAlertMessage = observer(() => {
  const banner = useRef<HTMLParagraphElement>(null);
  useEffect(() => banner.current!.scrollIntoView({ block: 'center', behavior: 'smooth' }), []);
  return (
    <p ref={banner} className={css.taken} role="status">
      <Info aria-hidden />
      {t('Votre avis a été  pris en compte')}
    </p>
  );
});

export const ReviewUnknown = observer(() => (
  <p className={css.unknown} role="alert">
    {t('Une erreur est survenue.')}
  </p>
));
