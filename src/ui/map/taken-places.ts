// Keeps the map's own names clear of what stands on it: a name that would be half hidden is not written.
import type { GeoJSONSource, Map as MapView } from 'maplibre-gl';
import type { Drawing } from './map-content';

/** A box on the screen by its middle, in px. */
interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

const ID = 'taken';
/** Names that come this much too near are no reason to work; a vehicle, unlike a label, soon moves on. */
const closeTo = ({ width }: Box) => (width < 100 ? 40 : 10);

export class TakenPlaces implements Drawing {
  private taken: (Box & { at: [longitude: number, latitude: number] })[] = [];

  draw = (map: MapView): void => {
    if (map.getSource(ID)) return;
    // Invisible: the names only see that the place is taken.
    if (!map.hasImage(ID)) map.addImage(ID, { width: 1, height: 1, data: new Uint8Array(4) });
    map.addSource(ID, { type: 'geojson', data: this.data });
    map.addLayer({
      id: ID,
      source: ID,
      type: 'symbol',
      layout: { 'icon-image': ID, 'icon-padding': ['get', 'padding'], 'icon-allow-overlap': true },
    });
  };
  remove = (map: MapView): void => {
    if (map.getLayer(ID)) map.removeLayer(ID);
    if (map.getSource(ID)) map.removeSource(ID);
  };

  update(map: MapView, boxes: Box[]): void {
    const isSame = (box: Box, index: number) => {
      const { at, width, height } = this.taken[index]!;
      const { x, y } = map.project(at);
      return box.width === width && box.height === height && Math.hypot(x - box.x, y - box.y) < closeTo(box);
    };
    if (boxes.length === this.taken.length && boxes.every(isSame)) return;
    this.taken = boxes.map(box => ({ ...box, at: map.unproject([box.x, box.y]).toArray() }));
    void map.getSource<GeoJSONSource>(ID)?.setData(this.data);
  }

  private get data() {
    return {
      type: 'FeatureCollection' as const,
      features: this.taken.map(({ at, width, height }) => ({
        type: 'Feature' as const,
        properties: { padding: [height / 2, width / 2, height / 2, width / 2] },
        geometry: { type: 'Point' as const, coordinates: at },
      })),
    };
  }
}
