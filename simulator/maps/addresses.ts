// Finds places by name and names by place: suggestions while typing, place details, reverse geocoding.
import { flat, type Point } from './geometry';
import { inBenin, inWater } from './land';
import { PLACES, plain, type Place } from './places';
import { nearestPlace, nearestStreet } from './routing';

const COUNTRY = 'Bénin';

const list = (...parts: string[]) => [...new Set(parts.filter(Boolean))].join(', ');
const surroundings = (place: Place) =>
  list(place.kind === 'quarter' ? '' : place.quarter, place.town === place.name ? '' : place.town, COUNTRY);

/** The words people leave out, or type without knowing. */
const FILLERS = new Set(['de', 'du', 'la', 'le', 'les', 'l', 'd', 'des', 'a', 'et']);
const WEIGHT: Partial<Record<Place['kind'], number>> = { town: 3, quarter: 2, junction: 1.5, fuel: 0.2, office: 0.5 };
/** What people type when they look for any place of a kind. */
const KIND_WORDS: Partial<Record<Place['kind'], string>> = {
  beach: 'plage',
  fuel: 'essence carburant',
  health: 'hopital clinique sante',
  market: 'marche',
  school: 'ecole college lycee universite',
  shop: 'magasin boutique supermarche',
  transport: 'gare transport',
  worship: 'eglise mosquee',
};

const words = (text: string) =>
  plain(text)
    .split(' ')
    .filter(word => !FILLERS.has(word));
const indexed = PLACES.filter(({ kind }) => kind !== 'water').map(place => ({
  place,
  name: words(place.name),
  around: words(`${place.quarter} ${place.town} ${KIND_WORDS[place.kind] ?? ''}`),
}));

/** Whether one letter is wrong, missing or too many. */
function oneSlip(typed: string, word: string): boolean {
  if (typed.length < 4 || Math.abs(typed.length - word.length) > 1) return false;
  let at = 0;
  while (at < typed.length && typed[at] === word[at]) at++;
  return [
    typed.slice(at + 1) === word.slice(at + 1),
    typed.slice(at + 1) === word.slice(at),
    typed.slice(at) === word.slice(at + 1),
  ].includes(true);
}

export function findPlaces(text: string, most = 5): Place[] {
  const typed = words(text).filter(Boolean);
  if (typed.length === 0) return [];
  return (
    indexed
      .map(({ place, name, around }) => {
        let score = WEIGHT[place.kind] ?? 1;
        for (const word of typed) {
          const at = name.findIndex(part => part.startsWith(word));
          if (at >= 0) score += name[at] === word ? 11 : 10;
          else if (around.some(part => part.startsWith(word))) score += 2;
          else if (name.some(part => oneSlip(word, part) || oneSlip(word, part.slice(0, word.length)))) score += 4;
          else return { place, score: 0 };
        }
        return { place, score };
      })
      .filter(({ score }) => score > 0)
      // Among equals the better known one comes first, as in the gazetteer.
      .sort((a, b) => b.score - a.score)
      .slice(0, most)
      .map(({ place }) => place)
  );
}

export function suggestions(input: string) {
  const predictions = findPlaces(input).map(place => {
    const [main_text, secondary_text] = [place.name, surroundings(place)];
    return {
      description: list(main_text, secondary_text),
      place_id: place.id,
      reference: place.id,
      structured_formatting: { main_text, secondary_text },
    };
  });
  return { predictions, status: predictions.length > 0 ? 'OK' : 'ZERO_RESULTS' };
}

export function placeDetails(id: string) {
  const place = PLACES.find(place => place.id === id);
  if (!place) return { html_attributions: [], status: 'NOT_FOUND' };
  return {
    html_attributions: [],
    result: {
      formatted_address: list(place.name, surroundings(place)),
      geometry: { location: { lat: place.lat, lng: place.lng } },
    },
    status: 'OK',
  };
}

/** What people would call this spot: a landmark close by, else the street, else nothing but the town. */
function describe(point: Point): { name: string; district: string; city: string } | undefined {
  if (!inBenin(point)) return undefined;
  const { lat, lng } = point;
  const landmark = nearestPlace(lat, lng, ({ kind }) => kind !== 'town' && kind !== 'quarter');
  const near = nearestPlace(lat, lng);
  if (landmark.metres < 90) return { name: landmark.name, district: landmark.quarter, city: landmark.town };
  const street = nearestStreet(point, 250);
  if (!street && near.metres > 1000 && inWater(flat(point))) return undefined;
  return { name: street?.street.name ?? '', district: near.metres < 2500 ? near.quarter : '', city: near.town };
}

export function nearestAddress(point: Point): string {
  const found = describe(point);
  return found ? list(found.name, found.district, found.city, COUNTRY) : `${point.lat}, ${point.lng}`;
}

/** A GeoJSON feature collection as Photon gives it. */
export function reverseGeocode(point: Point) {
  const found = describe(point);
  const properties = found && {
    ...(found.name && { name: found.name }),
    ...(found.district && { district: found.district }),
    city: found.city,
    country: COUNTRY,
    countrycode: 'BJ',
  };
  return {
    type: 'FeatureCollection',
    features: properties
      ? [{ type: 'Feature', geometry: { type: 'Point', coordinates: [point.lng, point.lat] }, properties }]
      : [],
  };
}
