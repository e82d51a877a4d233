// The reminder of a planned ride, from which the driver sets off for it; nothing while there is none.
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { t } from '../../lib/translation';
import { _AllerCoursePlaniferState } from './AllerCoursePlanifer.state';
import { Button } from '../fields/Button';
import { useOwnState, usePage } from '../pages/Frame';
import { TravelCardItem } from './TravelCardItem';

export const AllerCoursePlanifer = observer(({ goOn }: { goOn?: () => void }) => {
  const state = useOwnState(_AllerCoursePlaniferState, usePage());
  useEffect(() => state.follow(), [state]);
  if (!state.course) return null;
  const { lieuDepart, lieuArrive } = state.course;
  return (
    <TravelCardItem
      label={t('Rappel de course')}
      departPlace={String(lieuDepart ?? '')}
      arriveePlace={String(lieuArrive ?? '')}
    >
      <Button wide onClick={() => void state.setOff(goOn)}>
        {t('Je me mets en route')}
      </Button>
    </TravelCardItem>
  );
});
