// A card with a lock in its corner.
import { Lock } from 'lucide-react';
import { ColoredCorner } from '../../../ui/cards/ColoredCorner';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';

export const Corners = () => (
  <ColoredCorner icon={Lock}>
    <TravelCardItem label="Trajets réguliers" departPlace="Cotonou" arriveePlace="Porto-Novo" />
  </ColoredCorner>
);
