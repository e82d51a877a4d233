// One ticket: what it is about, the conversation with the support, and the field for an answer.
import { ImageOff } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import { fullDay } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import type { FeedBack } from '../../../records/ticket';
import { Picture } from '../../../ui/cards/Picture';
import { Button } from '../../../ui/fields/Button';
import { Composer } from '../../../ui/fields/Composer';
import { useOwnState } from '../../../ui/pages/Frame';
import { Empty, Loading } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { TopBar } from '../../../ui/pages/TopBar';
import css from './FeedbackDetails.module.css';
import { _FeedbackDetailsState } from './FeedbackDetails.state';
import { hourText } from './hour-text';
import { ResponseTicketWidget } from './ResponseTicketWidget';
import { StatusBadge } from './StatusBadge';

type Props = { state: _FeedbackDetailsState };

const About = observer(({ ticket: { link, status, dateHeure, description } }: { ticket: FeedBack }) => {
  const date = dateHeure?.toLocal();
  return (
    <header className={css.about}>
      {link && (
        <button
          type="button"
          className={css.picture}
          aria-label={t('Agrandir la photo')}
          onClick={() => void nav.push('PhotoViewer', { address: link })}
        >
          <Picture address={link} alt="" before="ring" placeholder={<ImageOff />} />
        </button>
      )}
      <p>
        <StatusBadge status={status} />
        {date && `${fullDay(date)} ${t('à')} ${hourText(date)}`}
      </p>
      <p className={css.description}>{description}</p>
    </header>
  );
});

const Answer = observer(({ state }: Props) => {
  const { text, type, send, isSending } = state.answers;
  if (state.ticket.answer?.status !== 'closed')
    return <Composer text={text} hint={t('Taper un message')} onType={type} onSend={send} isSending={isSending} />;
  return (
    <div className={css.reopen}>
      <Button wide disabled={state.isReopening} onClick={() => void state.reopen()}>
        {t('Ouvrir ticket')}
      </Button>
    </div>
  );
});

const Details = observer(({ state }: Props) => {
  const { answer, hasFailed } = state.ticket;
  if (hasFailed) return <Empty text={t('Aucun détail.')} />;
  if (!answer) return <Loading />;
  return (
    <>
      {/* The arrow keys scroll it, too. */}
      <div className={css.scroller} tabIndex={0}>
        <About ticket={answer} />
        <div className={css.conversation}>
          <ResponseTicketWidget ticket={answer} answers={state.answers} />
        </div>
      </div>
      <Answer state={state} />
    </>
  );
});

export default observer(({ page }: ScreenProps<'FeedbackDetails'>) => {
  const state = useOwnState(_FeedbackDetailsState, page);
  return (
    <main className={css.page}>
      <TopBar title={t('Détails de ma plainte')} onBack={() => void nav.back()} />
      <Details state={state} />
    </main>
  );
});
