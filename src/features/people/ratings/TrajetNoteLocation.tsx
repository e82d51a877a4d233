// After a rental: the client rates the agency or the member who owns the vehicle.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Face } from '../../../ui/cards/Face';
import { useOwnState } from '../../../ui/pages/Frame';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { dateText, momentIn, textIn } from './notice';
import { ReviewPage, Unreadable } from './ReviewPage';
import css from './ReviewPage.module.css';
import { _TrajetNoteLocationState } from './TrajetNoteLocation.state';

export default observer(({ page }: ScreenProps<'TrajetNoteLocation'>) => {
  const { review, share } = useOwnState(_TrajetNoteLocationState, page);
  const { data } = page.needs;
  const agenceName = textIn(data.agenceName);
  const date = momentIn(data.dateLocation);
  if (!review) return <Unreadable />;
  return (
    <ReviewPage
      title={t('Notification')}
      question={t("Comment s'est passé votre location ?")}
      about={date && <p className={css.date}>{dateText(date)}</p>}
      heading={agenceName ? t('Évaluez votre location avec {agenceName}', { agenceName }) : t('Évaluez votre location')}
      who={
        <p className={css.person}>
          <Face className={css.face} address={textIn(data.agenceImage)} />
          <b>{agenceName}</b>
        </p>
      }
      review={review}
      hint={t('Avis sur agence')}
      isLabelled
      onShare={share}
      isTakenSaid
    />
  );
});
