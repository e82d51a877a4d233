// A ride offer in its notification: the way, and the driver's answer as long as the platform waits for it.
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { t } from '../../../lib/translation';
import { Block } from '../../../ui/cards/Blocks';
import { openLink } from '../../../ui/cards/ForeignHtml';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { Button } from '../../../ui/fields/Button';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { useOwnState, usePage } from '../../../ui/pages/Frame';
import { createCoordinatesUrl } from '../MapPreview';
import css from './NotificationItem.module.css';
import { _RideOfferState } from './RideOffer.state';

export const RideOffer = observer(({ course }: { course: number }) => {
  const state = useOwnState(_RideOfferState, usePage(), course);
  useEffect(() => void state.load(), [state]);
  const { ride, status, isLoading } = state;
  if (!ride) return isLoading && <Block height={120} />;
  const { lieuDepart, lieuArrive, arriveeLat: latitude, arriveeLng: longitude } = ride;
  return (
    <>
      <TravelCardItem
        label={t('Course')}
        departPlace={lieuDepart}
        arriveePlace={lieuArrive}
        onOpen={() => openLink(createCoordinatesUrl({ latitude, longitude }, lieuArrive))}
      />
      {isLoading && <Block height={50} />}
      {status === 'ATTENTE' && (
        <div className={css.buttons}>
          <Button look="danger" onClick={() => void state.decline()}>
            {t('Décliner')}
          </Button>
          <Button onClick={() => void state.accept()}>{t('Accepter')}</Button>
        </div>
      )}
      {status === 'ACCEPTEE' && <GlowingCommandButton onClick={state.open}>{t('Voir course')}</GlowingCommandButton>}
    </>
  );
});
