// Suggests what a seat should cost. A trip that is changed keeps its price, unless its driver wants another.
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
  const { travel, published, suggestedPrice, allows, updateWantToEdit } = trip;
  const before = published?.prixPublie;
  const price = before !== undefined && allows(before) ? before : suggestedPrice;
  const isKept = price !== suggestedPrice;
  const accept = (prixPublie: number) => {
    updateWantToEdit(false);
    trip.answer({ prixPublie });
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
    updateWantToEdit(true, price);
    goToNext();
  };
  return (
    <QuestionFrame
      title={isKept ? t('Votre prix') : t('Prix suggéré')}
      text={
        isKept
          ? t("C'est le prix publié par siège. Vous le gardez ?")
          : t('Voici le meilleur prix que nous recommandons par siège. Cela vous convient ?')
      }
      foot={
        <>
          <Button wide onClick={() => accept(price)}>
            {t("Oui, c'est parfait")}
          </Button>
          {isKept && (
            <Button wide look="outline" onClick={() => accept(suggestedPrice)}>
              {t('Prendre le prix suggéré : {price}', { price: fcfa(suggestedPrice) })}
            </Button>
          )}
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
        <strong>{`${fcfa(price)} / ${t('Passager')}`}</strong>
      </Headline>
    </QuestionFrame>
  );
});
