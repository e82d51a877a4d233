// Asks whether the driver also takes passengers on the way back.
import { ArrowLeftRight, MoveRight } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { BigChoice } from './BigChoice';
import { QuestionFrame } from './QuestionFrame';
import type { QuestionProps } from './Wizard';

export const PageNatureTrajet = observer(({ wizard }: QuestionProps) => {
  const nature = (nature: 'ALLERSIMPLE' | 'ALLERRETOUR') => ({
    isChosen: wizard.trip.travel.natureTrajet === nature,
    onClick() {
      wizard.trip.answer({ natureTrajet: nature });
      wizard.goToNext();
    },
  });
  return (
    <QuestionFrame
      title={t('Nature du trajet')}
      text={t('Pour vos déplacements en Aller Simple ou Aller-Retour, faites votre choix !')}
    >
      <BigChoice icon={MoveRight} title={t('Aller simple')} text={t('Trajet unique')} {...nature('ALLERSIMPLE')} />
      <BigChoice
        icon={ArrowLeftRight}
        title={t('Aller-retour')}
        text={t('Trajet avec retour')}
        {...nature('ALLERRETOUR')}
      />
    </QuestionFrame>
  );
});
