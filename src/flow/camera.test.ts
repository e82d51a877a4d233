import { expect, test } from 'vitest';
import { Camera } from './camera';
import type { Move } from './camera';

const town = { latitude: 6.37, longitude: 2.42 };
const port = { latitude: 6.35, longitude: 2.43 };

test('moves go to the map, and only the newest waits while there is none', () => {
  const camera = new Camera({ centre: town, zoom: 12 });
  const moves: Move[] = [];
  camera.moveTo(town, 15);
  camera.showAll([town, port]);
  camera.connect(move => moves.push(move));
  camera.moveTo(port, 13);
  const seen = { centre: port, zoom: 13, bearing: 0, tilt: 0 };
  expect(moves).toEqual([{ places: [town, port], margin: 100 }, seen]);

  camera.disconnect(seen);
  expect(camera).toMatchObject({ view: seen, isReady: false });
  camera.connect(move => moves.push(move));
  expect(moves).toHaveLength(2);

  // Who moves on before the map is there is looked at as closely.
  camera.disconnect(seen);
  camera.keepInSight(town, 15);
  camera.keepInSight(port);
  camera.connect(move => moves.push(move));
  expect(moves[2]).toEqual({ kept: port, zoom: 15 });
});
