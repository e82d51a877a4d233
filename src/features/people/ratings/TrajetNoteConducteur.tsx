// After a shared trip: the driver rates the passengers, each on a card of their own.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { session } from '../../../services/session';
import { Face } from '../../../ui/cards/Face';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { Column } from '../../../ui/pages/Column';
import { useOwnState } from '../../../ui/pages/Frame';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { Spinner } from '../../../ui/pages/Spinner';
import { TopBar } from '../../../ui/pages/TopBar';
import { FormOverlay } from './FormOverlay';
import { Unreadable } from './ReviewPage';
import frame from './ReviewPage.module.css';
import { ReviewUnknown, AlreadyReviewed } from './ReviewStatus';
import css from './TrajetNoteConducteur.module.css';
import { _TrajetNoteConducteurState, type Passenger } from './TrajetNoteConducteur.state';
import { Trip } from './Trip';

const PassagerItem = observer(({ passenger, onOpen }: { passenger: Passenger; onOpen: (of: Passenger) => void }) => {
  const { name, profile, review } = passenger;
  const { answer: isGiven, hasFailed } = review.isGiven;
  if (hasFailed) {
    return (
      <li>
        <ReviewUnknown />
      </li>
    );
  }
  return (
    <li>
      <div className={css.passenger}>
        <Face className={css.face} address={profile.answer?.profile} isComing={profile.isComing} />
        <b>{name}</b>
        {isGiven === undefined && <Spinner size={20} />}
        {isGiven === false && (
          <span>
            <GlowingCommandButton disabled={review.isSending} onClick={() => onOpen(passenger)}>
              Donner un avis
            </GlowingCommandButton>
          </span>
        )}
      </div>
      {isGiven && <AlreadyReviewed />}
    </li>
  );
});

export default observer(({ page }: ScreenProps<'TrajetNoteConducteur'>) => {
  const state = useOwnState(_TrajetNoteConducteurState, page);
  const { passengers, rated } = state;
  if (!passengers) return <Unreadable />;
  return (
    <main>
      <TopBar />
      <Column className={frame.content}>
        <h1 className={css.question}>
          <b>{session.user?.firstname}</b>
          {t("Comment s'est passé le trajet ?")}
        </h1>
        <Trip data={page.needs.data} />
        <p className={css.why}>
          {t(
            'Évaluez votre expérience globale avec les passagers.\nVotre avis est très important pour la KCommunauté.',
          )}
        </p>
        <ul className={css.passengers}>
          {passengers.map(passenger => (
            <PassagerItem key={passenger.id} passenger={passenger} onOpen={state.open} />
          ))}
        </ul>
      </Column>
      {rated && <FormOverlay passenger={rated} onClose={state.leave} onShare={state.share} />}
    </main>
  );
});
