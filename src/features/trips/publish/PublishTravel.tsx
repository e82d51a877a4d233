// Leads a driver to a published carpool trip, one question after the other.
import { CircleCheck } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { useOwnState } from '../../../ui/pages/Frame';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { Questions } from '../questions/Questions';
import { TravelResumeWidget } from '../questions/TravelResumeWidget';
import { _PublishTravelState } from './PublishTravel.state';

export default observer(({ page }: ScreenProps<'PublishTravel'>) => {
  const { wizard, publish } = useOwnState(_PublishTravelState, page);
  return (
    <Questions wizard={wizard}>
      <TravelResumeWidget
        wizard={wizard}
        title={t('Résumé du trajet')}
        button={
          <Button wide onClick={() => void publish()}>
            <CircleCheck aria-hidden />
            {t('Publier le trajet')}
          </Button>
        }
      />
    </Questions>
  );
});
