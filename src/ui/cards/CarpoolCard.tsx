// The card of a carpool trip, whose ends are told by the town and the exact place in it.
import type { ReactNode } from 'react';
import type { Stamp } from '../../lib/stamp';
import type { Lieu, Travel } from '../../records/trip';
import { TravelCardItem } from './TravelCardItem';

/** Of each only the part that tells them apart: "Cotonou - Étoile Rouge". */
export const townAndPlace = (town: Lieu | undefined, place: Lieu | undefined): string =>
  [town, place]
    .map(part => part?.nom?.split(',', 1)[0])
    .filter(Boolean)
    .join(' - ');

interface Props {
  trip: Travel;
  label: string;
  onOpen: () => void;
  /** Under the route. */
  children?: ReactNode;
}

/** The reader puts now where there is no arrival: a trip does not arrive before it has left. */
export const arrivalOf = ({ dateHeureDepart, dateHeureArrive }: Travel): Stamp | undefined =>
  dateHeureArrive.ms > dateHeureDepart.ms ? dateHeureArrive : undefined;

export const CarpoolCard = ({ trip, ...card }: Props) => (
  <TravelCardItem
    {...card}
    departPlace={townAndPlace(trip.lieuDepart, trip.lieuDeRencontreDepart)}
    arriveePlace={townAndPlace(trip.lieuArrivee, trip.lieuDeRencontreArrivee)}
    departDate={trip.dateHeureDepart}
    arriveeDate={arrivalOf(trip)}
  />
);
