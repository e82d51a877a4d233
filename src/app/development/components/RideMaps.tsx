// The map of a ride that is driven ten metres a second, and the idle screen’s map with as much on it as chosen.
import { Flag } from 'lucide-react';
import { useEffect, useMemo, useState } from 'react';
import { getWay } from '../../../data/maps';
import { Camera } from '../../../flow/camera';
import { nav } from '../../../flow/navigator';
import { every } from '../../../flow/repeat';
import { metresBetween } from '../../../lib/distance';
import type { Place } from '../../../lib/distance';
import { Button } from '../../../ui/fields/Button';
import { Circle, HeatMap, People, Route } from '../../../ui/map/layers';
import { DriverMarker, Pin, PlaceLabel } from '../../../ui/map/marks';
import { RideMap } from '../../../ui/map/RideMap';
import { vehicles } from '../../../ui/map/vehicles';
import { usePage } from '../../../ui/pages/Frame';
import { RestingSheet } from '../../../ui/pages/RestingSheet';
import css from './RideMaps.module.css';

const depart = { latitude: 6.3725, longitude: 2.4163 };
const arrivee = { latitude: 6.3536, longitude: 2.4386 };
const kinds = Object.keys(vehicles);

/** The direction in which a way goes on from one of its points, roughly. */
const headingTo = (from: Place, to: Place) =>
  (Math.atan2(to.longitude - from.longitude, to.latitude - from.latitude) * 180) / Math.PI;

export function RideMaps() {
  const page = usePage();
  const [camera] = useState(() => new Camera({ centre: depart, zoom: 13 }));
  const [route, setRoute] = useState<Place[]>([]);
  const [at, setAt] = useState(0);
  const [kind, setKind] = useState(0);
  const [size, setSize] = useState(0.53);
  const [tapped, setTapped] = useState<Place>();
  useEffect(() => {
    camera.showAll([depart, arrivee]);
    void getWay(arrivee, depart).then(setRoute);
  }, [camera]);
  useEffect(() => every(page, 1000, () => setAt(at => at + 1), { covered: false }), [page]);

  const places = route.flatMap((place, index) => {
    const next = route[index + 1] ?? place;
    const steps = Math.max(1, Math.round(metresBetween(place, next) / 10));
    const heading = headingTo(place, next);
    return Array.from({ length: steps }, (_, step) => ({
      heading,
      headingAccuracy: 0,
      latitude: place.latitude + ((next.latitude - place.latitude) * step) / steps,
      longitude: place.longitude + ((next.longitude - place.longitude) * step) / steps,
    }));
  });
  const driver = places[at % places.length];
  return (
    <div className={css.page}>
      <RideMap camera={camera} height={0.66} sheet={0.53} onTap={setTapped}>
        <Route points={route} />
        <PlaceLabel at={depart} placeName="Place de l’Étoile Rouge, Cotonou" isDepart />
        <PlaceLabel at={arrivee} placeName="Boulevard de la Marina, près du port autonome, Cotonou" isDepart={false} />
        {driver && <DriverMarker at={driver} kind={kinds[kind]} />}
        {tapped && (
          <Pin at={tapped}>
            <Flag role="img" aria-label="Ici" />
          </Pin>
        )}
      </RideMap>
      <RestingSheet
        min={0.53}
        max={0.9}
        onSize={setSize}
        footer={
          <div className={css.bar}>
            <Button wide>Terminer</Button>
          </div>
        }
      >
        <div className={css.content}>
          <output>{size.toFixed(2)}</output>
          <Button look="plain" onClick={() => camera.showAll([depart, arrivee])}>
            Toute la course
          </Button>
          <Button look="plain" onClick={() => driver && camera.moveTo(driver, 16)}>
            Conducteur
          </Button>
          <Button look="plain" onClick={() => setKind((kind + 1) % kinds.length)}>
            {`Véhicule : ${kinds[kind]}`}
          </Button>
          <Button look="plain" onClick={() => void nav.push('ComponentPage', { name: 'HeatMap' })}>
            Autre carte
          </Button>
          {Array.from({ length: 12 }, (_, line) => (
            <p key={line}>{`Ligne ${line + 1}`}</p>
          ))}
        </div>
      </RestingSheet>
    </div>
  );
}

/** Spread round the town, always in the same way. */
const scattered = (count: number, degrees: number): Place[] =>
  Array.from({ length: count }, (_, index) => {
    const far = degrees * Math.sqrt((index + 0.5) / count);
    const angle = index * 2.399_963 + Math.sin(index * 7);
    return {
      latitude: depart.latitude + far * Math.sin(angle) * 0.5,
      longitude: depart.longitude + far * Math.cos(angle),
    };
  });
const crowds = {
  'Carte vide': { colleagues: 0, demand: 0 },
  'Carte ordinaire': { colleagues: 14, demand: 60 },
  'Carte pleine': { colleagues: 200, demand: 2000 },
};

export function HeatMaps() {
  const [camera] = useState(() => new Camera({ centre: depart, zoom: 12, bearing: 5 }));
  const [crowd, setCrowd] = useState(crowds['Carte ordinaire']);
  const { demand, colleagues } = useMemo(() => {
    const people = scattered(crowd.colleagues, 0.07);
    return {
      demand: scattered(crowd.demand, 0.06),
      colleagues: people.map((at, index) => ({ at, kind: kinds[index % kinds.length]! })),
    };
  }, [crowd]);
  return (
    <div className={css.page}>
      <RideMap camera={camera} height={0.58} sheet={0.56} turns>
        {demand.length > 0 && <HeatMap places={demand} />}
        {demand.length > 0 && <Circle centre={depart} metres={2500} />}
        {colleagues.length > 0 && <People people={colleagues} />}
        <DriverMarker at={{ ...depart, heading: 0, headingAccuracy: 0 }} />
      </RideMap>
      <RestingSheet min={0.56} max={0.8} snap badge={<div className={css.badge}>25</div>}>
        <div className={css.content}>
          {Object.entries(crowds).map(([name, crowd]) => (
            <Button key={name} look="plain" onClick={() => setCrowd(crowd)}>
              {name}
            </Button>
          ))}
        </div>
      </RestingSheet>
    </div>
  );
}
