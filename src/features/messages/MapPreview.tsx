// A picture of the map around one place; a tap opens the place in the phone's map app.
import { MapPin } from 'lucide-react';
import { staticMap } from '../../data/maps';
import type { Place } from '../../lib/distance';
import { t } from '../../lib/translation';
import { links } from '../../phone/links';
import css from './MapPreview.module.css';

/** A label stands beside the place in the map app. */
export const createCoordinatesUrl = ({ latitude, longitude }: Place, label = ''): string =>
  `geo://0,0?q=${encodeURIComponent(`${latitude},${longitude}${label && `(${label})`}`)}`;

export const MapPreview = ({ place, label = '' }: { place: Place; label?: string }) => (
  <button
    type="button"
    className={css.map}
    aria-label={t('Ouvrir dans la carte')}
    onClick={() => links.open(createCoordinatesUrl(place))}
  >
    <MapPin aria-hidden />
    <img
      src={staticMap(place, label)}
      alt=""
      loading="lazy"
      onError={event => (event.currentTarget.style.visibility = 'hidden')}
    />
  </button>
);
