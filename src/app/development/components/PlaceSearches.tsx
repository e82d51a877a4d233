// Does what the sheet of a street pickup and the address fields do with a place that was searched.
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { nav } from '../../../flow/navigator';
import { userPickupProvider } from '../../../holders/UserPickupProvider';
import type { Lieu } from '../../../records/trip';
import { Button } from '../../../ui/fields/Button';

export const PlaceSearches = observer(() => {
  const [address, setAddress] = useState<Lieu>();
  const searchDestination = async () => {
    const place = await nav.push('SearchScreen');
    if (place) userPickupProvider.setDestination(place);
  };
  return (
    <>
      <Button onClick={() => void searchDestination()}>Destination</Button>
      <output aria-label="destination">{userPickupProvider.destination?.nom}</output>
      <Button onClick={async () => setAddress(await nav.push('AutoplexionPlace'))}>Adresse</Button>
      <output aria-label="adresse">{JSON.stringify(address)}</output>
    </>
  );
});
