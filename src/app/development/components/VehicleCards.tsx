// A vehicle of which everything is known, and one of which nothing is.
import { CovoAutoMotoCard } from '../../../features/trips/questions/CovoAutoMotoCard';
import { AutoMoto } from '../../../records/account';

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
