// The card on which the driver rates one passenger, over the page with all of them; only its buttons and the back key close it.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Face } from '../../../ui/cards/Face';
import { Button, ButtonRow } from '../../../ui/fields/Button';
import { Field } from '../../../ui/fields/Field';
import { Stars } from '../../../ui/fields/Stars';
import { Layer } from '../../../ui/pages/Frame';
import css from './FormOverlay.module.css';
import form from './ReviewPage.module.css';
import type { Passenger } from './TrajetNoteConducteur.state';

interface Props {
  passenger: Passenger;
  onClose: () => void;
  onShare: () => void;
}

export const FormOverlay = observer(({ passenger: { name, profile, review }, onClose, onShare }: Props) => (
  <Layer back={onClose}>
    <div className={css.shade}>
      <div className={css.card} role="dialog" aria-modal aria-label={name}>
        <Face className={css.face} address={profile.answer?.profile} isComing={profile.isComing} />
        <h2>{name}</h2>
        <Stars value={review.rating} onRatingChanged={review.rate} />
        <p>{t('Votre avis est très important pour la KCommunauté')}</p>
        <Field
          className={form.comment}
          entry={review.comment}
          label={t('Votre avis')}
          lines={5}
          placeholder={name ? `Avis sur ${name}` : t('Avis')}
        />
        <ButtonRow>
          <Button look="outline" onClick={onClose}>
            {t('Retour')}
          </Button>
          <Button onClick={onShare}>{t('Partager')}</Button>
        </ButtonRow>
      </div>
    </div>
  </Layer>
));
