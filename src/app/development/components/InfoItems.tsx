// What a driver has still to see to, in each state.
import { InfoItem } from '../../../ui/cards/InfoItem';

export const InfoItems = () => (
  <div>
    <InfoItem label="Identité" status="rejected" />
    <InfoItem label="Véhicule" status="pending" />
    <InfoItem label="Documents" status="valide" />
  </div>
);
