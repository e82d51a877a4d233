// A ride offer in its notification: the way, and the driver's answer as long as the platform waits for it.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { openLink } from '../../../ui/cards/ForeignHtml';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { ButtonRow } from '../../../ui/fields/Button';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { useOwnState, usePage } from '../../../ui/pages/Frame';
import { Spinner } from '../../../ui/pages/Spinner';
import { createCoordinatesUrl } from '../MapPreview';
import css from './NotificationItem.module.css';
import { _RideOfferState } from './RideOffer.state';

/** Takes the room of what comes: a button must not move under the finger. */
const Coming = ({ height }: { height: number }) => (
  <p className={css.coming} style={{ height }}>
    <Spinner size={20} />
  </p>
);

export const RideOffer = observer(({ course }: { course: number }) => {
  const { ride, status, accept, decline, open } = useOwnState(_RideOfferState, usePage(), course);
  // On a bad line it still comes.
  if (!ride.answer) return !ride.isRefused && <Coming height={120} />;
  const { lieuDepart, lieuArrive, arriveeLat: latitude, arriveeLng: longitude } = ride.answer;
  return (
    <>
      <TravelCardItem
        label={t('Course')}
        departPlace={lieuDepart}
        arriveePlace={lieuArrive}
        onOpen={() => openLink(createCoordinatesUrl({ latitude, longitude }, lieuArrive))}
      />
      {status.answer === undefined && !status.isRefused && <Coming height={50} />}
      {status.answer === 'ATTENTE' && (
        <ButtonRow>
          <GlowingCommandButton look="danger" onClick={() => void decline()}>
            {t('Décliner')}
          </GlowingCommandButton>
          <GlowingCommandButton onClick={() => void accept()}>{t('Accepter')}</GlowingCommandButton>
        </ButtonRow>
      )}
      {status.answer === 'ACCEPTEE' && <GlowingCommandButton onClick={open}>{t('Voir course')}</GlowingCommandButton>}
    </>
  );
});
