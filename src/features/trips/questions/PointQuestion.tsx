// Asks where exactly passengers get on, or off.
import { LocateFixed, MapPin } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { Field } from '../../../ui/fields/Field';
import { RoundButton } from '../../../ui/fields/RoundButton';
import { Pin } from '../../../ui/map/marks';
import { RideMap } from '../../../ui/map/RideMap';
import { useOwnState } from '../../../ui/pages/Frame';
import type { End } from './PlaceQuestion.state';
import css from './PointQuestion.module.css';
import { _PointQuestionState } from './PointQuestion.state';
import { QuestionFrame } from './QuestionFrame';
import type { QuestionProps } from './Wizard';

interface Props extends QuestionProps {
  end: End;
  title: string;
  text: string;
  hint: string;
  yes: string;
}

const PointQuestion = observer(({ wizard, end, title, text, hint, yes }: Props) => {
  const state = useOwnState(_PointQuestionState, wizard, end);
  const { point } = state;
  return (
    <QuestionFrame
      title={title}
      text={text}
      foot={
        <Button wide disabled={!point.text.text} onClick={state.confirm}>
          {yes}
        </Button>
      }
    >
      <Field entry={point.text} label={hint} before={<MapPin aria-hidden />} autoComplete="off" />
      <div className={css.map}>
        <RideMap camera={point.camera} onTap={at => void state.mark(at)}>
          {point.pin && (
            <Pin at={point.pin}>
              <MapPin className={css.pin} aria-hidden />
            </Pin>
          )}
        </RideMap>
        <RoundButton
          className={css.own}
          icon={LocateFixed}
          label={t('Ma position')}
          isQuiet
          onClick={() => void state.markOwnPosition()}
        />
      </div>
    </QuestionFrame>
  );
});

export const MeetingPointWidget = observer((props: QuestionProps) => (
  <PointQuestion
    {...props}
    end="depart"
    title={t('Où souhaitez-vous récupérer vos passagers ?')}
    text={t('Choisissez un point de rencontre facilement accessible')}
    hint={t('Rechercher un point de rencontre')}
    yes={t('Confirmer le point de rencontre')}
  />
));
export const ArrivalMeetingPointWidget = observer((props: QuestionProps) => (
  <PointQuestion
    {...props}
    end="arrival"
    title={t('Où souhaitez-vous déposer vos passagers ?')}
    text={t('Choisissez un point de dépose facilement accessible')}
    hint={t('Rechercher un point de dépose')}
    yes={t('Confirmer le point de dépose')}
  />
));
