// The map's files as they lie in public/map, from where any server hands them out.
import { ground, labels, streets } from './drawing';
import { mapStyle } from './style';

export const mapFiles = (): Record<string, string> => ({
  'style.json': JSON.stringify(mapStyle('/map')),
  'ground.json': JSON.stringify(ground()),
  'streets.json': JSON.stringify(streets()),
  'labels.json': JSON.stringify(labels()),
});
