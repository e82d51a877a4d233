// The wizard's page: the way back and the guide at the top, below them the question in front.
import { ArrowLeft, CircleQuestionMark } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ComponentType, MouseEvent, ReactNode } from 'react';
import { nav } from '../../../flow/navigator';
import { t } from '../../../lib/translation';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { BarButton } from '../../../ui/pages/TopBar';
import { DateDepartWidget, ReturnDateWidget } from './DayQuestion';
import { DepartureTimeWidget } from './DepartureTimeWidget';
import { EditPriceWidget } from './EditPriceWidget';
import { LuggageSizeWidget } from './LuggageSizeWidget';
import { ReservationModeWidget, TakePassengerDetourWidget, WomenOnlyWidget } from './OptionQuestion';
import type { Question } from './order';
import { PageNatureTrajet } from './PageNatureTrajet';
import { ArrivalPointWidget, DeparturePointWidget } from './PlaceQuestion';
import { ArrivalMeetingPointWidget, MeetingPointWidget } from './PointQuestion';
import { PriceSuggestionWidget } from './PriceSuggestionWidget';
import css from './Questions.module.css';
import { RegularDepartureWidget, RegularReturnWidget } from './RegularDays';
import { ReturnTimeWidget } from './ReturnTimeWidget';
import { RouteSelectionWidget } from './RouteSelectionWidget';
import { TravelTypeSelector } from './TravelTypeSelector';
import { VehicleChoicePage } from './VehicleChoicePage';
import type { QuestionProps } from './Wizard';

const views: Record<Exclude<Question, 'TravelResumeWidget'>, ComponentType<QuestionProps>> = {
  TravelTypeSelector,
  PageNatureTrajet,
  RegularDepartureWidget,
  DeparturePointWidget,
  MeetingPointWidget,
  RegularReturnWidget,
  ArrivalPointWidget,
  ArrivalMeetingPointWidget,
  RouteSelectionWidget,
  DateDepartWidget,
  DepartureTimeWidget,
  ReturnDateWidget,
  ReturnTimeWidget,
  VehicleChoicePage,
  PriceSuggestionWidget,
  EditPriceWidget,
  ReservationModeWidget,
  TakePassengerDetourWidget,
  WomenOnlyWidget,
  LuggageSizeWidget,
};

/** What a driver answers with; a tap beside it leaves the answers as they are. */
const TO_ANSWER = 'button, input, select';

interface Props extends QuestionProps {
  /** What the arrow of the first question does; without it there is none. */
  onClose?: () => void;
  /** The summary at the end of the questions. */
  children: ReactNode;
}

export const Questions = observer(({ wizard, onClose, children }: Props) => {
  const { question, isFirst, isBack } = wizard;
  const goBack = isFirst ? onClose : wizard.goToPrev;
  const View = question === 'TravelResumeWidget' ? undefined : views[question];
  const touch = ({ target }: MouseEvent) => {
    if ((target as Element).closest(TO_ANSWER)) wizard.stopWaiting();
  };
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <header className={css.bar}>
          {goBack && <BarButton label={t('Retour')} icon={ArrowLeft} onClick={goBack} />}
          <BarButton
            label={t('Comment ça marche')}
            icon={CircleQuestionMark}
            onClick={() => void nav.push('GuidePage', { guide: 'CoConducteur' })}
          />
        </header>
        {/* Only one is there at a time: two with a map would make a second one. */}
        <div key={question} className={css.question} data-back={isBack} onClickCapture={touch}>
          {View ? <View wizard={wizard} /> : children}
        </div>
      </main>
    </ConnectionGuard>
  );
});
