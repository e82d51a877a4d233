// The ground and the large streets of a map come first. Whatever marks only points, and what is drawn only closer, take
// as long again: they follow once the driver sees where the streets are.
import type { LayerSpecification, Map, StyleSpecification } from 'maplibre-gl';

/** How close a new map begins; what is drawn only closer follows too. */
export const START_ZOOM = 11;
const ofPoints = new Set(['symbol', 'circle']);

export class Names {
  private sources: StyleSpecification['sources'] = {};
  private layers: { layer: LayerSpecification; below: string | undefined }[] = [];

  /** Takes them out of a style that has just come. */
  readonly holdBack = (_: unknown, style: StyleSpecification): StyleSpecification => {
    const isGround = (layer: LayerSpecification) =>
      !('source' in layer) || (!ofPoints.has(layer.type) && (layer.minzoom ?? 0) <= START_ZOOM);
    // A source that the ground needs too would have to be read twice.
    const needed = new Set(style.layers.filter(isGround).map(layer => 'source' in layer && layer.source));
    const isFirst = (layer: LayerSpecification) => !('source' in layer) || needed.has(layer.source);
    const sources = Object.entries(style.sources);
    this.sources = Object.fromEntries(sources.filter(([id]) => !needed.has(id)));
    this.layers = style.layers.flatMap((layer, at) =>
      isFirst(layer) ? [] : { layer, below: style.layers.slice(at).find(isFirst)?.id },
    );
    return {
      ...style,
      sources: Object.fromEntries(sources.filter(([id]) => needed.has(id))),
      layers: style.layers.filter(isFirst),
    };
  };

  /** Puts them in their places. */
  addTo(map: Map): void {
    for (const [id, source] of Object.entries(this.sources)) map.addSource(id, source);
    for (const { layer, below } of this.layers) map.addLayer(layer, below);
    this.sources = {};
    this.layers = [];
  }
}
