// The small map of a place, and of one that no map knows.
import { MapPreview } from '../../../features/messages/MapPreview';

export const MapPreviews = () => (
  <>
    <MapPreview place={{ latitude: 6.3725, longitude: 2.4163 }} />
    <MapPreview place={{ latitude: Number.NaN, longitude: 0 }} />
  </>
);
