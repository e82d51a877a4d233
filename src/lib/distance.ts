// Distances on the ground.

export interface Place {
  latitude: number;
  longitude: number;
}

/** None where the platform has left out one of the two. */
export const placeAt = (latitude: number | undefined, longitude: number | undefined): Place | undefined =>
  latitude === undefined || longitude === undefined ? undefined : { latitude, longitude };

const radius = 6_378_137;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The straight line between two places, in metres. */
export function metresBetween(from: Place, to: Place): number {
  const north = Math.sin(radians(to.latitude - from.latitude) / 2) ** 2;
  const east = Math.sin(radians(to.longitude - from.longitude) / 2) ** 2;
  const part = north + east * Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude));
  return 2 * radius * Math.asin(Math.sqrt(part));
}
