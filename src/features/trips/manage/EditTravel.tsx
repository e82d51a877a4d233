// Leads a driver through a published carpool trip, to change what they like.
import { Pencil } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { useOwnState } from '../../../ui/pages/Frame';
import { Loading } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { TopBar } from '../../../ui/pages/TopBar';
import { Questions } from '../questions/Questions';
import questions from '../questions/Questions.module.css';
import { TravelResumeWidget } from '../questions/TravelResumeWidget';
import { _EditTravelState } from './EditTravel.state';

export default observer(({ page }: ScreenProps<'EditTravel'>) => {
  const { wizard, close, update } = useOwnState(_EditTravelState, page);
  if (!wizard) {
    return (
      <main className={questions.page}>
        <TopBar />
        <Loading />
      </main>
    );
  }
  return (
    <Questions wizard={wizard} onClose={close}>
      <TravelResumeWidget
        wizard={wizard}
        title={t('Modification du trajet')}
        cut="..."
        button={
          <Button wide onClick={() => void update()}>
            <Pencil aria-hidden />
            {t('Modifier le trajet')}
          </Button>
        }
      />
    </Questions>
  );
});
