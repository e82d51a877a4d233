// The driver's tickets at the support, by day.
import { RefreshCw } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { Fragment } from 'react';
import { t } from '../../../lib/translation';
import { DayHeader, daysOf } from '../../../ui/cards/RecordsByDay';
import { CardsPage } from '../../../ui/pages/CardsPage';
import { useOwnState } from '../../../ui/pages/Frame';
import { LongList } from '../../../ui/pages/LongList';
import { Empty, Loading } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { BarButton } from '../../../ui/pages/TopBar';
import { _FeedbacksState } from './Feedbacks.state';
import { FeedbackItem } from './FeedbackItem';

const Tickets = observer(({ state: { tickets, open } }: { state: _FeedbacksState }) => {
  const { answer, isComing } = tickets;
  if (isComing) return <Loading />;
  if (!answer) return <Empty text={t('Une erreur est survenue.')} />;
  if (answer.length === 0) return <Empty text={t('Aucune plainte !')} />;
  const days = daysOf({ records: answer, dateOf: ({ dateHeure }) => dateHeure?.toLocal(), isNewestFirst: true });
  const rows = days.flatMap(({ date, records }) =>
    records.map((ticket, index) => ({ ticket, day: index === 0 ? date : undefined })),
  );
  // Each ticket drawn fetches its picture.
  return (
    <LongList items={rows} height={300}>
      {({ ticket, day }) => (
        <Fragment key={ticket.id}>
          {day && <DayHeader date={day} />}
          <FeedbackItem ticket={ticket} onOpen={open} />
        </Fragment>
      )}
    </LongList>
  );
});

export default observer(({ page }: ScreenProps<'Feedbacks'>) => {
  const state = useOwnState(_FeedbacksState, page);
  return (
    <CardsPage
      title={t('Mes plaintes')}
      end={<BarButton label={t('Actualiser')} icon={RefreshCw} onClick={() => void state.tickets.load()} />}
    >
      <Tickets state={state} />
    </CardsPage>
  );
});
