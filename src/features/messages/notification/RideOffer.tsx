// A ride offer in its notification: the way, and the driver's answer as long as the platform waits for it.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Block } from '../../../ui/cards/Blocks';
import { openLink } from '../../../ui/cards/ForeignHtml';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { Button, ButtonRow } from '../../../ui/fields/Button';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { useOwnState, usePage } from '../../../ui/pages/Frame';
import { createCoordinatesUrl } from '../MapPreview';
import { _RideOfferState } from './RideOffer.state';

export const RideOffer = observer(({ course }: { course: number }) => {
  const { ride, status, accept, decline, open } = useOwnState(_RideOfferState, usePage(), course);
  // On a bad line it still comes.
  if (!ride.answer) return !ride.isRefused && <Block height={120} />;
  const { lieuDepart, lieuArrive, arriveeLat: latitude, arriveeLng: longitude } = ride.answer;
  return (
    <>
      <TravelCardItem
        label={t('Course')}
        departPlace={lieuDepart}
        arriveePlace={lieuArrive}
        onOpen={() => openLink(createCoordinatesUrl({ latitude, longitude }, lieuArrive))}
      />
      {status.answer === undefined && !status.isRefused && <Block height={50} />}
      {status.answer === 'ATTENTE' && (
        <ButtonRow>
          <Button look="danger" onClick={() => void decline()}>
            {t('Décliner')}
          </Button>
          <Button onClick={() => void accept()}>{t('Accepter')}</Button>
        </ButtonRow>
      )}
      {status.answer === 'ACCEPTEE' && <GlowingCommandButton onClick={open}>{t('Voir course')}</GlowingCommandButton>}
    </>
  );
});
