// A vehicle of which everything is known, and one of which nothing is.
import { AutoMoto } from '../../../records/account';
import { CovoAutoMotoCard } from '../../../ui/cards/CovoAutoMotoCard';

const known = AutoMoto.fromJson({
  autoMotoName: 'Toyota',
  autoMotoModel: 'Corolla',
  autoMotoImmatriculation: 'BT 4821 RB',
  autoMotoVerified: true,
  aClimatisation: true,
  nombreSieges: 4,
  picture: '/auto_moto/get_picture',
});

export const VehicleCards = () => (
  <>
    <CovoAutoMotoCard auto={known} />
    <CovoAutoMotoCard auto={AutoMoto.fromJson({})} />
  </>
);
