// The search for an address of the driver, or for the ends of a carpool trip.
import { t } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { PlaceSearch } from './PlaceSearch';

export default ({ page }: ScreenProps<'AutoplexionPlace'>) => (
  <PlaceSearch page={page} title={t("Recherche d'adresse")} />
);
