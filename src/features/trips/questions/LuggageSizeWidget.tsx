// Asks how much luggage passengers may bring, how long the driver waits for them, and what else they should know.
import { Briefcase, Check, ChevronDown, Luggage, ShoppingBag } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Field } from '../../../ui/fields/Field';
import css from './LuggageSizeWidget.module.css';
import { Next, QuestionFrame } from './QuestionFrame';
import { tick } from './tick';
import type { QuestionProps } from './Wizard';

const sizes = [
  { size: 'Petit', icon: Briefcase },
  { size: 'Moyen', icon: ShoppingBag },
  { size: 'Grand', icon: Luggage },
] as const;
/** In minutes. */
const WAITS = [5, 10, 15];

export const LuggageSizeWidget = observer(({ wizard }: QuestionProps) => {
  const { trip, displaySnack, goToNext } = wizard;
  const { tailleBagage, flexibilite = 0 } = trip.travel;
  const wait = WAITS.includes(flexibilite) ? flexibilite : WAITS[0];
  const next = () => {
    tick();
    // A published trip may have another size than these three, or the word "undefined" for none.
    if (!tailleBagage || tailleBagage === 'undefined')
      return displaySnack(t('Veuillez indiquer la taille de bagages autorisée.'));
    trip.answer({ flexibilite: wait, comment: trip.comment.text });
    goToNext();
  };
  return (
    <QuestionFrame
      title={t('Bagages & Flexibilité')}
      text={t('Précisez vos préférences pour le trajet')}
      foot={<Next onClick={next} />}
    >
      <section className={css.part}>
        <h2>{t('Tailles de bagages autorisées')}</h2>
        <div className={css.sizes} role="radiogroup" aria-label={t('Tailles de bagages autorisées')}>
          {sizes.map(({ size, icon: Icon }) => (
            <button
              type="button"
              key={size}
              role="radio"
              aria-checked={size === tailleBagage}
              onClick={() => {
                tick();
                trip.answer({ tailleBagage: size });
              }}
            >
              <i>{size === tailleBagage && <Check aria-hidden />}</i>
              <Icon aria-hidden />
              {t(size)}
            </button>
          ))}
        </div>
      </section>
      <section className={css.part}>
        <h2 id="flexibility">{t("Flexibilité (temps d'attente)")}</h2>
        <div className={css.wait}>
          <select
            aria-labelledby="flexibility"
            value={wait}
            onChange={event => trip.answer({ flexibilite: Number(event.currentTarget.value) })}
          >
            {WAITS.map(minutes => (
              <option key={minutes} value={minutes}>{`${minutes} min`}</option>
            ))}
          </select>
          <ChevronDown aria-hidden />
        </div>
      </section>
      <Field
        entry={trip.comment}
        label={t('Informations complémentaires')}
        placeholder={t('Précisez toute information utile...')}
        lines={4}
      />
    </QuestionFrame>
  );
});
