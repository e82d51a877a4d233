// A card with a lock in its corner.
import { Lock } from 'lucide-react';
import { ColoredCorner } from '../../../features/trips/questions/ColoredCorner';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';

export const Corners = () => (
  <ColoredCorner icon={Lock}>
    <TravelCardItem label="Trajets réguliers" departPlace="Cotonou" arriveePlace="Porto-Novo" />
  </ColoredCorner>
);
