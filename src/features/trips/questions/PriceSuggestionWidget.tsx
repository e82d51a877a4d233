// Suggests what a seat should cost.
import { Wallet } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { confirm } from '../../../flow/dialogs';
import { fcfa } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { townAndPlace } from '../../../ui/cards/CarpoolCard';
import { Headline } from '../../../ui/cards/Headline';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { Button } from '../../../ui/fields/Button';
import { QuestionFrame } from './QuestionFrame';
import type { QuestionProps } from './Wizard';

export const PriceSuggestionWidget = observer(({ wizard }: QuestionProps) => {
  const { page, trip, goToNext } = wizard;
  const { travel, suggestedPrice, updateWantToEdit } = trip;
  const accept = () => {
    updateWantToEdit(false);
    trip.answer({ prixPublie: suggestedPrice });
    goToNext();
  };
  const change = async () => {
    const { question } = wizard;
    const wantsTo = await confirm(page, {
      title: 'Information importante',
      message:
        "La commission de Kavindo est de 20 %. En modifiant le prix, vos chances d'attirer rapidement des passagers peuvent diminuer.",
      yes: t('Modifier'),
      no: t('Annuler'),
    });
    if (!wantsTo || wizard.question !== question) return;
    updateWantToEdit(true);
    goToNext();
  };
  return (
    <QuestionFrame
      title={t('Prix suggéré')}
      text={t('Voici le meilleur prix que nous recommandons par siège. Cela vous convient ?')}
      foot={
        <>
          <Button wide onClick={accept}>
            {t("Oui, c'est parfait")}
          </Button>
          <Button wide look="outline" onClick={() => void change()}>
            {t('Non, je modifie ce montant')}
          </Button>
        </>
      }
    >
      <TravelCardItem
        label={t('Covoiturage')}
        departPlace={townAndPlace(travel.lieuDepart, travel.lieuDeRencontreDepart)}
        arriveePlace={townAndPlace(travel.lieuArrivee, travel.lieuDeRencontreArrivee)}
        departDate={travel.dateHeureDepart}
        arriveeDate={travel.dateHeureArrive}
      />
      <Headline icon={Wallet}>
        <strong>{`${fcfa(suggestedPrice)} / ${t('Passager')}`}</strong>
      </Headline>
    </QuestionFrame>
  );
});
