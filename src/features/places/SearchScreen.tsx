// The search for a street passenger's destination.
import { useEffect } from 'react';
import { userPickupProvider } from '../../holders/UserPickupProvider';
import { t } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { PlaceSearch } from './PlaceSearch';

export default function SearchScreen({ page }: ScreenProps<'SearchScreen'>) {
  // Who comes back without a choice has no destination.
  useEffect(() => userPickupProvider.setDestination(), []);
  return <PlaceSearch page={page} title={t('Lieu de destination')} />;
}
