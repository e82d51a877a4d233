// After a shared trip: the passenger rates the driver.
import { observer } from 'mobx-react-lite';
import { shortName } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { Face } from '../../../ui/cards/Face';
import { useOwnState } from '../../../ui/pages/Frame';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { textIn } from './notice';
import { ReviewPage, Unreadable } from './ReviewPage';
import css from './ReviewPage.module.css';
import { NoteAlertMessage } from './ReviewStatus';
import { _TrajetNotePassagerState } from './TrajetNotePassager.state';
import { Trip } from './Trip';

const Driver = observer(({ state: { driver } }: { state: _TrajetNotePassagerState }) => {
  const { profile, personne } = driver?.answer ?? {};
  // Only who shows their face is told by more than the first name.
  const name = shortName(personne?.firstname, profile ? personne?.lastname : '', { between: ' ' });
  return (
    <p className={css.person}>
      <Face className={css.face} address={profile} isComing={driver?.isComing} />
      <b>{driver?.hasFailed ? '--' : name}</b>
    </p>
  );
});

export default observer(({ page }: ScreenProps<'TrajetNotePassager'>) => {
  const state = useOwnState(_TrajetNotePassagerState, page);
  const { data } = page.needs;
  const nomConducteur = textIn(data.nomConducteur);
  if (!state.review) return <Unreadable />;
  return (
    <ReviewPage
      question={t("Comment s'est passé le trajet ?")}
      about={
        <>
          <Trip data={data} />
          {state.isThanking && <NoteAlertMessage />}
        </>
      }
      heading={
        nomConducteur ? t('Évaluez votre trajet avec {nomConducteur}', { nomConducteur }) : t('Évaluez votre trajet')
      }
      who={<Driver state={state} />}
      review={state.review}
      hint={t('Avis')}
      onShare={state.share}
    />
  );
});
