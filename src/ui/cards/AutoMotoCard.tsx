// One of the driver's vehicles: what it is, where it stands with the platform and its clients, and what can be done with it.
import {
  Banknote,
  CarTaxiFront,
  CircleCheck,
  Fuel,
  Hourglass,
  MapPin,
  MapPinned,
  Palette,
  Snowflake,
  Timer,
} from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import type { Json, JsonObject } from '../../records/codec';
import { Button } from '../fields/Button';
import { useOwnState, usePage } from '../pages/Frame';
import css from './AutoMotoCard.module.css';
import { _AutoMotoCardState, hasPhoto, offerOf } from './AutoMotoCard.state';
import { Badge, Features, VehicleCard } from './VehicleCard';

const textOf = (value: Json | undefined) => (typeof value === 'string' || typeof value === 'number' ? `${value}` : '');

const Prices = ({ offer }: { offer: JsonObject }) => (
  <dl className={css.prices}>
    <div>
      <Banknote aria-hidden />
      <dt>Prix journalier</dt>
      <dd>{textOf(offer.prixJournalier) || '–'} F CFA</dd>
    </div>
    {textOf(offer.prixJournalierHorsVille) && (
      <div data-out>
        <MapPinned aria-hidden />
        <dt>Hors {textOf(offer.lieu)}</dt>
        <dd>{textOf(offer.prixJournalierHorsVille)} F CFA</dd>
      </div>
    )}
  </dl>
);

interface Props {
  auto: AutoMoto;
  /** Makes it the vehicle that the driver takes rides with. */
  choose?: (() => unknown) | undefined;
  /** What follows once the driver has read that the offer is withdrawn. */
  withdrawn: () => void;
}

export const AutoMotoCard = observer(({ auto, choose, withdrawn }: Props) => {
  const state = useOwnState(_AutoMotoCardState, usePage());
  const { autoMotoVerified: isVerified, isVTC } = auto;
  const offer = offerOf(auto);
  const isPublished = isVerified && offer?.isVisible === true;
  return (
    <VehicleCard
      picture={auto.picture}
      title={`${auto.autoMotoName ?? ''} ${auto.autoMotoModel ?? ''}`}
      mark={isVerified && <CircleCheck aria-hidden />}
      onPhoto={() => state.openPhoto(auto)}
      badges={
        <>
          {isVTC && <Badge icon={CarTaxiFront}>VTC</Badge>}
          {isVerified && !offer && <Badge icon={CircleCheck}>Disponible</Badge>}
          {isPublished && (
            <Badge icon={Timer} isRed>
              En location
            </Badge>
          )}
        </>
      }
    >
      <p className={css.plate}>{auto.autoMotoImmatriculation}</p>
      {offer && <Prices offer={offer} />}
      <Features
        of={[
          ...(offer ? ([[MapPin, textOf(offer.lieu)]] as const) : []),
          [Palette, auto.autoMotoCouleur ?? ''],
          [Fuel, auto.autoMotoMotorisation ?? ''],
          [Snowflake, auto.aClimatisation ? 'Climatisé' : 'Non climatisé'],
        ]}
      />
      <Button wide onClick={() => state.edit(auto)}>
        Modifier le véhicule
      </Button>
      {isVerified && !offer && hasPhoto(auto) && (
        <Button look="outline" wide onClick={() => state.offer(auto)}>
          {t('Mettre en location')}
        </Button>
      )}
      {isPublished && (
        <Button look="danger" wide onClick={() => void state.withdraw(auto, withdrawn)}>
          {t("Retirer l'annonce")}
        </Button>
      )}
      {offer?.isVisible === false && (
        <p className={css.waiting}>
          <Hourglass aria-hidden />
          {t('Annonce en attente.')}
        </p>
      )}
      {choose && isVerified && hasPhoto(auto) && !isVTC && (
        <Button look="outline" wide onClick={choose}>
          Choisir le véhicule
        </Button>
      )}
    </VehicleCard>
  );
});
