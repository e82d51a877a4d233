// A street pickup after its end: how long and how far it went, and what the client pays, readable for both of them.
import { Download, MapPin, Timer } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { formatTime } from '../../lib/formats';
import { t } from '../../lib/translation';
import { getMoyensLaunch } from '../../lib/vehicles';
import { Button } from '../../ui/fields/Button';
import type { ScreenProps } from '../../ui/pages/Pages';
import { ARROW, BackButton } from '../../ui/map/BackButton';
import { Route } from '../../ui/map/layers';
import { PlaceLabel } from '../../ui/map/marks';
import { PauseItineraire } from '../../ui/map/PauseItineraire';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState } from '../../ui/pages/Frame';
import { RestingSheet } from '../../ui/pages/RestingSheet';
import { VehiclePicture } from '../../ui/cards/VehiclePicture';
import bar from './CourseAction.module.css';
import { PauseCounter } from './PauseCounter';
import css from './PickupDetails.module.css';
import { _PickupDetailsState } from './PickupDetails.state';

type Props = { state: _PickupDetailsState };

const SHEET = 0.54;
const BUTTON = 0.09;

const Map = observer(({ state, page }: Props & ScreenProps<'PickupDetails'>) => {
  const { camera, depart, arrivee, points } = state.way;
  const { lieuDepart, lieuArrive, statut } = page.needs.travelRequest;
  return (
    <RideMap camera={camera} height={0.56} sheet={SHEET + BUTTON} banner={ARROW}>
      <Route points={points} />
      <PlaceLabel at={depart} placeName={lieuDepart} isDepart />
      {statut === 'TERMINEE' && <PlaceLabel at={arrivee} placeName={lieuArrive} isDepart={false} />}
    </RideMap>
  );
});

const Summary = observer(({ state }: Props) => {
  const { travelRequest } = state;
  const { id, conducteur, moyenTransport, duree_course, distance, prixFinal, statut } = travelRequest;
  return (
    <div className={css.sheet}>
      <p className={css.number}>
        {t('Course :')} <b>#{[id, conducteur?.id].filter(Boolean).join('-')}</b>
      </p>
      <PauseCounter ride={travelRequest} time={formatTime(travelRequest.temps_pauses)} />
      <div className={css.way}>
        <VehiclePicture kind={moyenTransport} />
        <strong>{getMoyensLaunch(moyenTransport).toUpperCase()}</strong>
        <span>
          <Timer aria-hidden />
          {formatTime(duree_course)}
        </span>
        <span>
          <MapPin aria-hidden />
          {distance.toFixed(2)} Km
        </span>
      </div>
      <div className={css.price}>
        <span>{t('Coût client')}</span>
        <b>{prixFinal} FCFA</b>
      </div>
      {statut === 'TERMINEE' && (
        <Button wide onClick={state.openInvoice}>
          <Download aria-hidden />
          {t('Télécharger la facture')}
        </Button>
      )}
    </div>
  );
});

const Footer = observer(({ state }: Props) => {
  switch (state.travelRequest.statut) {
    case 'ANNULEE':
      return <p>{t('Course annulée')}</p>;
    case 'ENCOURS':
      return (
        <Button className={bar.button} onClick={state.finish}>
          {t('Terminer la course')}
        </Button>
      );
    case 'TERMINEE':
      return (
        <Button className={bar.button} look="outline" onClick={state.openInvoiceDetails}>
          {t('Voir le détail facture')}
        </Button>
      );
    default:
      return null;
  }
});

export default function PickupDetails({ page }: ScreenProps<'PickupDetails'>) {
  const state = useOwnState(_PickupDetailsState, page);
  return (
    <main className={css.page}>
      <Map state={state} page={page} />
      <BackButton onClick={state.goHome} />
      <PauseItineraire paused={false} onItineraire={state.openItineraire} />
      <RestingSheet min={SHEET} max={0.56} snap className={css.panel}>
        <Summary state={state} />
      </RestingSheet>
      <div className={bar.bar} role="group" aria-label={t('Course')}>
        <Footer state={state} />
      </div>
    </main>
  );
}
