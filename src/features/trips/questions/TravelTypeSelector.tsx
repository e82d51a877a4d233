// Asks whether the trip is made once or regularly.
import { CalendarClock, CalendarDays } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { useOwnState } from '../../../ui/pages/Frame';
import { Failed, Loading } from '../../../ui/pages/Outcome';
import { BigChoice } from './BigChoice';
import { QuestionFrame } from './QuestionFrame';
import css from './TravelTypeSelector.module.css';
import { _TravelTypeSelectorState } from './TravelTypeSelector.state';
import type { QuestionProps } from './Wizard';

export const TravelTypeSelector = observer(({ wizard }: QuestionProps) => {
  const state = useOwnState(_TravelTypeSelectorState, wizard);
  if (state.flags.isComing) return <Loading />;
  if (state.flags.hasFailed) {
    return (
      <div className={css.failed}>
        <Failed text={t("Une erreur s'est produite")} again={t('Réessayer')} retry={() => void state.flags.reload()} />
      </div>
    );
  }
  const kind = (kind: 'PONCTUEL' | 'REGULIER') => ({
    isChosen: wizard.trip.travel.typeTrajet === kind,
    isLocked: !state.isOpen(kind),
    onClick: () => state.choose(kind),
  });
  return (
    <QuestionFrame
      title={t('Type de trajet')}
      text={t('Ici, vous avez la possibilité de publier vos déplacements ponctuels ou vos déplacements réguliers.')}
    >
      <BigChoice
        icon={CalendarDays}
        title={t('Trajets ponctuels')}
        text={t('Voyages - Tourisme')}
        {...kind('PONCTUEL')}
      />
      <BigChoice
        icon={CalendarClock}
        title={t('Trajets réguliers')}
        text={t('Domicile - Travail')}
        {...kind('REGULIER')}
      />
    </QuestionFrame>
  );
});
