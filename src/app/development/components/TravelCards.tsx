// Trip cards: with times and without, past midnight, and for a part of a longer trip.
import { useState } from 'react';
import { Stamp } from '../../../lib/stamp';
import { Button } from '../../../ui/fields/Button';
import { TravelCardItem, TravelCardItemFull } from '../../../ui/cards/TravelCardItem';

const places = { departPlace: 'Place de l’Étoile Rouge, Cotonou', arriveePlace: 'Marché Dantokpa, Cotonou' };
const at = (hour: number, days = 0) => Stamp.of(2026, 3, 14 + days, hour, 5);

export function TravelCards() {
  const [opened, open] = useState(0);
  return (
    <>
      <TravelCardItem {...places} label="Course" onOpen={() => open(opened + 1)} />
      <TravelCardItem
        {...places}
        label="Trajet"
        departDate={at(9)}
        arriveeDate={at(10)}
        onOpen={() => open(opened + 1)}
      >
        <Button wide>Je me mets en route</Button>
      </TravelCardItem>
      <TravelCardItem
        label="Alerte"
        departPlace="Gare routière de Parakou, à côté du grand marché Arzèkè"
        arriveePlace="Cotonou"
        departDate={at(23)}
        arriveeDate={at(2, 1)}
      />
      <TravelCardItemFull
        label="Trajet"
        departPlace="Cotonou"
        arriveePlace="Parakou"
        parentDateDepart={at(13)}
        parentDateArrive={at(19)}
        segmentPlaces={['Bohicon', 'Dassa-Zoumé']}
        segmentDates={[at(15), at(17)]}
        onOpen={() => open(opened + 1)}
      />
      <TravelCardItem {...places} label="Complet" departDate={at(18)} />
      <output>{opened}</output>
    </>
  );
}
