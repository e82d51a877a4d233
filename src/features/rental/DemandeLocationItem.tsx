// A vehicle with the clients who want to rent it: each is answered by one tap, and reached by one from then on.
import { Calendar, Check, ClipboardClock, MapPin, UserRound, X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { fullDay } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { LocationAuto, LocationReservation } from '../../records/rental';
import { rentalState } from '../../services/errands/rental';
import { Contact } from '../../ui/cards/Person';
import { Picture } from '../../ui/cards/Picture';
import { Badge, VehicleCard } from '../../ui/cards/VehicleCard';
import { Button } from '../../ui/fields/Button';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import css from './DemandeLocationItem.module.css';
import { _DemandeLocationItemState } from './DemandeLocationItem.state';
import { OffCityPriceSheet } from './OffCityPriceSheet';

interface RowProps {
  state: _DemandeLocationItemState;
  booking: LocationReservation;
}

const Actions = observer(({ state, booking }: RowProps) => {
  const { client } = booking;
  const where = rentalState(booking);
  if (where === 'acceptee') return client ? <Contact person={client} /> : null;
  if (where !== 'attente') return null;
  return (
    <div className={css.answers}>
      <Button look="refuse" onClick={() => state.refuse(booking)}>
        <X aria-hidden />
        {t('Refuser')}
      </Button>
      <Button onClick={() => state.accept(booking)}>
        <Check aria-hidden />
        {t('Accepter')}
      </Button>
    </div>
  );
});

const Booking = observer(({ state, booking }: RowProps) => {
  const { client, dateDepart, dateRetour, fraisReservation = 0 } = booking;
  return (
    <li>
      <div className={css.client}>
        <span className={css.face}>
          <Picture address={client?.profileImage} alt="" before="placeholder" placeholder={<UserRound aria-hidden />} />
        </span>
        <b>
          {client?.firstname ?? ''} {client?.lastname ?? 'Client'}
        </b>
        <span className={css.price}>{fraisReservation} FCFA/jour</span>
        <p>
          <MapPin aria-hidden />
          {client?.adresse || 'Lieu non spécifié'}
        </p>
        <p>
          <Calendar aria-hidden />
          {fullDay(dateDepart)} - {fullDay(dateRetour)}
        </p>
      </div>
      <Actions state={state} booking={booking} />
    </li>
  );
});

export const DemandeLocationItem = observer(
  ({ vehicle, bookings }: { vehicle: LocationAuto; bookings: readonly LocationReservation[] }) => {
    const state = useOwnState(_DemandeLocationItemState, usePage());
    const count = bookings.length;
    const isPriceAwaited = bookings.some(
      booking => booking.id === state.priced?.id && rentalState(booking) === 'attente',
    );
    return (
      <VehicleCard
        picture={vehicle.vehiculePicture[0]}
        title={`${vehicle.marque ?? ''} ${vehicle.model ?? ''}`}
        onPhoto={() => state.openPhoto(vehicle)}
        badges={
          <>
            <i />
            <Badge icon={ClipboardClock}>
              {count} demande{count > 1 && 's'}
            </Badge>
          </>
        }
      >
        <p className={css.plate}>Immatriculation : {vehicle.immatriculation}</p>
        <ul className={css.bookings}>
          {state.inPlace(bookings).map((booking, index) => (
            <Booking key={booking.id ?? `at ${index}`} state={state} booking={booking} />
          ))}
        </ul>
        {isPriceAwaited && <OffCityPriceSheet state={state} />}
      </VehicleCard>
    );
  },
);
