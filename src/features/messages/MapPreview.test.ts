import { expect, it } from 'vitest';
import { staticMap } from '../../data/maps';
import { createCoordinatesUrl } from './MapPreview';

it('asks for a picture of the place, and opens it in the map app', () => {
  const place = { latitude: 6.3703, longitude: -2.3912 };
  const query = '/maps/api/staticmap?size=255x138&scale=4&markers=label%3A';
  expect(staticMap(place, '')).toMatch(`${query}%7Ccolor%3A0x3aaa35%7C6.3703%2C+-2.3912`);
  // A label from outside stays within its part of the address.
  expect(staticMap(place, 'A&key=1|é')).toMatch(`${query}A%26key%3D1%7C%C3%A9%7Ccolor`);
  expect(createCoordinatesUrl(place)).toBe('geo://0,0?q=6.3703%2C-2.3912');
});
