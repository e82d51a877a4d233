// Asks where the trip begins, or where it ends.
import { ChevronRight, MapPinned, Search } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { useOwnState } from '../../../ui/pages/Frame';
import css from './PlaceQuestion.module.css';
import { _PlaceQuestionState } from './PlaceQuestion.state';
import type { End } from './PlaceQuestion.state';
import { Next, QuestionFrame } from './QuestionFrame';
import type { QuestionProps } from './Wizard';

interface Props extends QuestionProps {
  end: End;
  title: string;
  text: string;
}

const PlaceQuestion = observer(({ wizard, end, title, text }: Props) => {
  const state = useOwnState(_PlaceQuestionState, wizard, end);
  const name = state.chosen?.nom;
  return (
    <QuestionFrame title={title} text={text} foot={<Next disabled={!name} onClick={state.confirm} />}>
      <div className={css.picture}>
        <MapPinned aria-hidden />
      </div>
      <button type="button" className={css.box} onClick={() => void state.search()}>
        <Search aria-hidden />
        <span data-empty={!name}>{name || t('Rechercher un lieu')}</span>
        <ChevronRight aria-hidden />
      </button>
    </QuestionFrame>
  );
});

export const DeparturePointWidget = observer((props: QuestionProps) => (
  <PlaceQuestion {...props} end="depart" title={t('Point de départ')} text={t('Sélectionnez votre point de départ')} />
));
export const ArrivalPointWidget = observer((props: QuestionProps) => (
  <PlaceQuestion {...props} end="arrival" title={t("Point d'arrivée")} text={t("Sélectionnez votre point d'arrivée")} />
));
