// A radar that a colleague has seen.
import type { Cast } from '../accounts/seed';
import { PLACES } from '../places';
import type { World } from '../world';

export function seedAround({ around }: World, { gisele }: Cast) {
  around.reportRadar(gisele, PLACES[6]!);
}
