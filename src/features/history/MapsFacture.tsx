// The small map of an invoice: both places with their names, and the way between them.
import { observer } from 'mobx-react-lite';
import { Way } from '../../tasks/way';
import { placeAt } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import type { LieuFact } from '../../records/ride';
import { Route } from '../../ui/map/layers';
import { PlaceLabel } from '../../ui/map/marks';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import css from './MapsFacture.module.css';

interface End {
  at: Place;
  name: string;
}
function endOf(place: LieuFact | undefined): End | undefined {
  const at = placeAt(place?.lat, place?.lng);
  return at && { at, name: place?.nom ?? '' };
}

const Ride = observer(({ depart, arrive }: { depart: End; arrive: End }) => {
  const { camera, points } = useOwnState(Way, usePage(), () => [depart.at, arrive.at] as const, { margin: 40 });
  return (
    <div className={css.map}>
      <RideMap camera={camera}>
        <Route points={points} />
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
  return from && to ? <Ride depart={from} arrive={to} /> : null;
}
