// The small map of an invoice: both places with their names, and the way between them.
import { observer } from 'mobx-react-lite';
import type { Place } from '../../lib/distance';
import type { LieuFact } from '../../records/ride';
import { Route } from '../../ui/map/layers';
import { PlaceLabel } from '../../ui/map/marks';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState } from '../../ui/pages/Frame';
import css from './MapsFacture.module.css';
import { _MapsFactureState } from './MapsFacture.state';

interface End {
  at: Place;
  name: string;
}
const endOf = (place: LieuFact | undefined): End | undefined =>
  place?.lat === undefined || place.lng === undefined
    ? undefined
    : { at: { latitude: place.lat, longitude: place.lng }, name: place.nom ?? '' };

const Way = observer(({ depart, arrive }: { depart: End; arrive: End }) => {
  const { camera, polylineCoordinates } = useOwnState(_MapsFactureState, depart.at, arrive.at);
  return (
    <div className={css.map}>
      <RideMap camera={camera}>
        <Route points={polylineCoordinates} />
        <PlaceLabel at={depart.at} placeName={depart.name} isDepart />
        <PlaceLabel at={arrive.at} placeName={arrive.name} isDepart={false} />
      </RideMap>
    </div>
  );
});

export function MapsFacture({ depart, arrive }: { depart: LieuFact | undefined; arrive: LieuFact | undefined }) {
  const from = endOf(depart);
  const to = endOf(arrive);
  // The names above the map tell all that is known then.
  return from && to ? <Way depart={from} arrive={to} /> : null;
}
