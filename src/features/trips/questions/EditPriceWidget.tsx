// Lets the driver change the suggested price within its bounds; its colour warns of a price that few will pay.
import { Minus, Plus } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import css from './Price.module.css';
import { Next, QuestionFrame } from './QuestionFrame';
import type { QuestionProps } from './Wizard';

export const EditPriceWidget = observer(({ wizard: { trip, goToNext } }: QuestionProps) => {
  const { travel, travelPrice, suggestedPrice, amberPrice, incrementTravelPrice, decrementTravelPrice } = trip;
  const zone = travelPrice > amberPrice ? 'red' : travelPrice > suggestedPrice ? 'amber' : 'green';
  const next = () => {
    trip.answer({ prixPublie: travelPrice });
    goToNext();
  };
  return (
    <QuestionFrame
      title={t('Tarifs du trajet et des escales')}
      text={t('Définissez les prix du trajet et des escales en fcfa')}
      foot={<Next onClick={next} />}
    >
      <TravelCardItem
        label={t('Covoiturage')}
        departPlace={travel.lieuDepart?.nom}
        arriveePlace={travel.lieuArrivee?.nom}
        departDate={travel.dateHeureDepart}
        arriveeDate={travel.dateHeureArrive}
      />
      <div className={css.editor}>
        Prix par passager
        <div>
          <button type="button" aria-label={t('Réduire le prix')} onClick={decrementTravelPrice}>
            <Minus aria-hidden />
          </button>
          <output data-zone={zone}>{travelPrice}</output>
          <button type="button" aria-label={t('Augmenter le prix')} onClick={incrementTravelPrice}>
            <Plus aria-hidden />
          </button>
        </div>
      </div>
    </QuestionFrame>
  );
});
